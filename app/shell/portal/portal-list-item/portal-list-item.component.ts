import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { dateLanguage } from '@app/shared/dates/date-language';
import { dayOf } from '@app/shared/dates/dates';
import { longDate } from '@app/shared/dates/words';
import type { PortalApp } from '../portal.models';
import style from './portal-list-item.component.css';
import template from './portal-list-item.component.html';

/** The tile of an event. */
@Component({ selector: 'txPortalListItem', inputs: { app: '<' }, template, style })
export class PortalListItemComponent {
  app!: PortalApp;
  start = '';
  /** Empty for an event of one day. */
  end = '';
  private readonly App = inject(App);
  private event?: App;
  private language = '';

  /** The event, and the language's words, may come only after the tile. */
  $doCheck(): void {
    const event = this.getRelatedApp();
    const { code } = dateLanguage;
    if (event === this.event && code === this.language) return;
    this.event = event;
    this.language = code;
    const { start, end, timezone } = event ?? {};
    const isOneDay = dayOf(start, timezone) === dayOf(end, timezone);
    this.start = longDate(start, timezone);
    this.end = isOneDay ? '' : longDate(end, timezone);
  }

  getRelatedApp(): App | undefined {
    return this.App.cache.single(this.app.related_app);
  }
}
