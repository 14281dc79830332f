import { Component } from '@app/kit';
import style from './containers.component.css';

/** The full-width area of a list. */
@Component({
  selector: 'txContent',
  template: '<div class="tx-content-content" ng-transclude></div>',
  style,
  transclude: true,
})
export class ContentComponent {}

/** A titled part of a screen; each of its three places may stay empty. */
@Component({
  selector: 'txSection',
  template: `
    <h2 ng-transclude="title"></h2>
    <div ng-transclude="content"></div>
    <footer ng-transclude="footer"></footer>
  `,
  transclude: {
    title: '?txSectionTitle',
    content: '?txSectionContent',
    footer: '?txSectionFooter',
  },
})
export class SectionComponent {}
