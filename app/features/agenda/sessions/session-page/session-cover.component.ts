import { Component, derived } from '@app/kit';
import '@app/features/agenda/maps';
import { APP_TIME_12, APP_TIME_24, formatDate } from '@app/shared/dates/dates';
import '@app/shared/images/image-cache.directive';
import '@app/shared/images/sized-image.directives';
import { readableColors } from '../session-cards/session-card';
import { sessionDateRange } from '../session-cards/session-date-range';
import type { SessionPageComponent } from './session-page.component';

/** What a session is called, when and where it takes place: on the organisers' colour, below their picture. */
@Component({
  selector: 'txAgendaSessionCover',
  require: { page: '^^txAgendaSession' },
  template: `
    <section class="tx-card">
      <div
        class="picture"
        ng-if="$ctrl.getCoverImage()"
        img-cache
        ic-bg="{{ $ctrl.getCoverImage() | imageDimensions: 1200 : 396 }}"
      ></div>
      <h1 ng-style="$ctrl.getColors()">
        <bdi>{{ $ctrl.page.getSession().title }}</bdi>
      </h1>
      <div class="facts">
        <p>
          <bdi>{{ $ctrl.getDay() }}</bdi> <bdi>{{ $ctrl.getTimes() }}</bdi>
        </p>
        <tx-location-chips locations="$ctrl.page.getSession().location"></tx-location-chips>
      </div>
    </section>
  `,
  style: `
    tx-agenda-session-cover > .tx-card {
      gap: 0;
      overflow: hidden;
      padding: 0;
      text-align: center;

      > .picture {
        aspect-ratio: 100 / 33;
        background: var(--tx-raised) 50% 30% / cover no-repeat;

        /* A phone on its side: the title has to be seen, too. */
        @media (max-height: 500px) {
          height: 30vh;
          aspect-ratio: auto;
        }
      }

      > h1 {
        display: grid;
        place-content: center;
        min-height: 56px;
        padding: var(--tx-space-3) var(--tx-space-4);
      }

      > .facts {
        display: grid;
        justify-items: center;
        gap: var(--tx-space-1);
        padding: var(--tx-space-3) var(--tx-space-4);
      }
    }
  `,
})
export class SessionCoverComponent {
  private readonly page!: SessionPageComponent;

  readonly getColors = derived(
    () => [this.page.getSession()?.cover_colour],
    (color) => (color ? readableColors(color) : undefined),
  );

  getCoverImage(): string | null | undefined {
    return this.page.getSession()?.cover_image;
  }

  getDay(): string {
    return formatDate(this.page.getSession()?.start, 'dddd DD MMM', this.page.getApp()?.timezone);
  }

  getTimes(): string {
    const { timezone, twenty_four_hour_time } = this.page.getApp() ?? {};
    const format = twenty_four_hour_time ? APP_TIME_24 : APP_TIME_12;
    return sessionDateRange(this.page.getSession()!, timezone, format);
  }
}
