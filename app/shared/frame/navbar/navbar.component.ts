import { Component, lifetime } from '@app/kit';
import './navbar-left.component';
import './navbar-right.component';
import template from './navbar.component.html';
import style from './navbar.component.css';

/** The bar at the top of each screen of an event. Its buttons let the screen itself go first. */
@Component({ selector: 'txNavbar', template, style })
export class NavbarComponent {
  isPainted = false;

  constructor() {
    lifetime().afterPicture(() => (this.isPainted = true));
  }
}
