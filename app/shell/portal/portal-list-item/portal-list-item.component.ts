import { Component, derived, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { dateHabits } from '@app/shared/dates/date-habits';
import { dayOf } from '@app/shared/dates/dates';
import { longDate } from '@app/shared/dates/words';
import type { PortalApp } from '../portal.models';
import style from './portal-list-item.component.css';
import template from './portal-list-item.component.html';

/** The tile of an event. */
@Component({ selector: 'txPortalListItem', inputs: { app: '<' }, template, style })
export class PortalListItemComponent {
  app!: PortalApp;
  private readonly App = inject(App);

  /** The second one is empty for an event of one day. */
  readonly days = derived(
    () => [this.getRelatedApp(), dateHabits.language],
    (event) => {
      const { start, end, timezone } = event ?? {};
      const isOneDay = dayOf(start, timezone) === dayOf(end, timezone);
      return [longDate(start, timezone), isOneDay ? '' : longDate(end, timezone)];
    },
  );

  getRelatedApp(): App | undefined {
    return this.App.cache.single(this.app.related_app);
  }
}
