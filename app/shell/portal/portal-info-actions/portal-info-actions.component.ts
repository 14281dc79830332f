import { Component, inject } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import type { PortalApp } from '../portal.models';
import style from './portal-info-actions.component.css';
import template from './portal-info-actions.component.html';

@Component({
  selector: 'txPortalInfoActions',
  inputs: { app: '<' },
  require: { txApp: '^txApp' },
  template,
  style,
})
export class PortalInfoActionsComponent {
  app!: PortalApp;
  txApp!: AppComponent;
  private readonly portals = inject('portalService');

  goToPortalApp(): void {
    const { url_name, name } = this.txApp.getApp()!;
    this.portals.goToPortalApp(this.app, url_name, name);
  }
}
