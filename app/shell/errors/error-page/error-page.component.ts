import { Component } from '@app/kit';
import template from './error-page.component.html';

/** Where an event leads when one of its screens cannot be shown. */
@Component({ selector: 'txErrorPage', template, inputs: { redirect: '<', reload: '&' } })
export class ErrorPageComponent {
  redirect?: string;
  reload!: (event: { $event?: string }) => void;

  onClickReload(): void {
    this.reload({ $event: this.redirect });
  }
}
