import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { formatDate } from '@app/shared/dates/dates';
import type { PortalApp } from '../portal.models';
import style from './portal-list-item-featured.component.css';
import template from './portal-list-item-featured.component.html';

/** The large tile of an event that the organisers push. */
@Component({ selector: 'txPortalListItemFeatured', inputs: { featured: '<' }, template, style })
export class PortalListItemFeaturedComponent {
  featured!: PortalApp;
  private readonly App = inject(App);

  getRelatedApp(): App | undefined {
    return this.App.cache.single(this.featured.related_app);
  }

  getStart(): string {
    const event = this.getRelatedApp();
    return formatDate(event?.start, 'DD MMMM YY', event?.timezone);
  }
}
