import { Component, derived, inject } from '@app/kit';
import '@app/features/agenda/documents';
import { $txDocument, type Document } from '@app/features/agenda/documents/documents.models';
import '@app/features/agenda/live-stream';
import '@app/shared/content/compile-html.directive';
import { AgendaFilter, AgendaModule } from '../sessions.models';
import type { SessionPageComponent } from './session-page.component';

const require = { page: '^^txAgendaSession' };

/** A part of a session's page. One without content takes no room. */
abstract class SessionSection {
  protected readonly page!: SessionPageComponent;
}

/** A session's tracks and those below them. */
@Component({
  selector: 'txAgendaSessionFilters',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.hasTracks()">
      <h2>
        <button type="button" aria-expanded="{{ $ctrl.isOpen() }}" ng-click="$ctrl.toggle()">
          <span translate="AGENDA_SESSION_FILTERS"></span>
          <tx-icon name="{{ $ctrl.isOpen() ? 'expand_less' : 'expand_more' }}"></tx-icon>
        </button>
      </h2>
      <tx-track-chips ng-if="$ctrl.isOpen()" tracks="$ctrl.getTracks()"></tx-track-chips>
    </section>
  `,
  style: `
    tx-agenda-session-filters button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: var(--tx-touch);
      /* The card's own distance around the line is part of what can be hit. */
      margin-block: calc(-1 * var(--tx-space-2));
      padding: 0;
      border: 0;
      background: transparent;
      text-align: start;
    }
  `,
})
export class SessionTracksComponent extends SessionSection {
  private readonly settings = inject(AgendaModule).cache;
  private readonly tracks = inject(AgendaFilter).cache;
  private isOpened?: boolean;

  readonly getTracks = derived(
    () => [this.tracks.query(), this.page.getSession()?.tracks],
    (all, own = []) =>
      all.filter(
        ({ id, parent_track: parent }) => own.includes(id) || (parent && own.includes(parent)),
      ),
  );

  /** The event's tracks may come after the page: these have their place by then. */
  hasTracks(): boolean {
    const isKnown = this.tracks.query().length > 0;
    return (isKnown ? this.getTracks() : (this.page.getSession()?.tracks ?? [])).length > 0;
  }

  /** As the agenda's settings say, until the attendee decides. */
  isOpen(): boolean {
    const settings = this.settings.single(this.page.getSession()!.agenda);
    return (this.isOpened ??= settings?.show_filters_by_default) ?? false;
  }

  toggle(): void {
    this.isOpened = !this.isOpen();
  }
}

@Component({
  selector: 'txTrackChips',
  inputs: { tracks: '<' },
  template: `
    <ul>
      <li class="tx-chip vd-chip" ng-repeat="track in $ctrl.tracks track by track.id">
        <i ng-style="{ color: track.bg_colour }"></i>
        <bdi>{{ track.name }}</bdi>
      </li>
    </ul>
  `,
  style: `
    tx-track-chips > ul { display: flex; flex-wrap: wrap; gap: var(--tx-space-2); }
  `,
})
export class TrackChipsComponent {
  tracks!: readonly AgendaFilter[];
}

@Component({
  selector: 'txAgendaSessionLivestream',
  require,
  template: `
    <section class="tx-card" ng-repeat="id in $ctrl.getStreamIds() track by id">
      <h2 translate="AGENDA_SESSION_LIVESTREAM"></h2>
      <tx-agenda-session-livestream-video
        app-url="$ctrl.page.txApp.getUrlName()"
        session-id="$ctrl.page.sessionId"
        stream-id="id"
      ></tx-agenda-session-livestream-video>
    </section>
  `,
})
export class SessionLivestreamComponent extends SessionSection {
  /** None or one: another stream gets a part of its own. */
  readonly getStreamIds = derived(
    () => [this.page.getSession()?.live_stream],
    (id) => (id ? [parseInt(String(id), 10)] : []),
  );
}

@Component({
  selector: 'txAgendaSessionDescription',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.page.getSession().description">
      <h2 translate="AGENDA_SESSION_DESCRIPTION"></h2>
      <div
        class="align-language"
        compile-html="$ctrl.page.getSession().description"
        from-organiser
      ></div>
    </section>
  `,
})
export class SessionDescriptionComponent extends SessionSection {}

@Component({
  selector: 'txAgendaSessionDocuments',
  require,
  template: `
    <tx-documents-section
      heading="AGENDA_SESSION_DOCUMENTS"
      documents="$ctrl.getDocuments()"
    ></tx-documents-section>
  `,
})
export class SessionDocumentsComponent extends SessionSection {
  private readonly documents = inject($txDocument).cache;

  getDocuments(): readonly Document[] {
    return this.documents.query(this.page.getSession()?.documents ?? []);
  }
}
