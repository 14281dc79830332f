import { Component, inject } from '@app/kit';
import type { BoothRecord } from '../infobooths.models';
import template from './booth-row.component.html';
import style from './booth-row.component.css';

/** A booth in a list: opens its page, or does what the organiser has set in place of that. */
@Component({ selector: 'txInfoboothListItem', inputs: { infobooth: '<' }, template, style })
export class BoothRowComponent {
  infobooth!: BoothRecord;

  private readonly $state = inject('$state');
  private readonly actions = inject('$txActionsService');
  private readonly routes = inject('InfoboothRoutes');

  onClick(): void {
    const { actions, id, infobooth_toggle } = this.infobooth;
    if (infobooth_toggle === 'actions') this.actions.onClickAction(actions);
    else if (infobooth_toggle === 'infobooth') {
      void this.$state.go(this.routes.INFOBOOTH, { infoboothId: id });
    }
  }
}
