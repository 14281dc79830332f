import { Component, derived, inject } from '@app/kit';
import '@app/features/account/custom-fields';
import '@app/features/agenda/documents';
import '@app/features/agenda/sessions';
import { Session } from '@app/features/agenda/sessions/sessions.models';
import '@app/shared/content/compile-html.directive';
import { linksOf } from '@app/shared/social-media/social-links';
import '@app/shared/social-media/social-media.component';
import { Module } from '@app/shell/modules/modules.models';
import type { PersonCardComponent } from './person-card.component';

const require = { card: '^^txPersonCard' };

/** A part of a person's card. One without content takes no room. */
abstract class PersonSection {
  protected readonly card!: PersonCardComponent;
}

@Component({
  selector: 'txPersonAbout',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.hasAbout()" if-people-field-visible="about">
      <h2 translate="PEOPLE_ABOUT_TITLE"></h2>
      <div compile-html="$ctrl.getAbout()"></div>
    </section>
  `,
})
export class PersonAboutComponent extends PersonSection {
  hasAbout(): boolean {
    return !!this.getAbout();
  }

  getAbout(): string | undefined {
    return this.card.getPerson()?.about;
  }
}

/** The sessions that somebody takes part in, agenda by agenda. */
@Component({
  selector: 'txPersonCardSessions',
  require,
  template: `
    <section ng-repeat="row in $ctrl.rows() track by row.module.id">
      <h2>{{ row.module.name }}</h2>
      <tx-agenda-list-beta sessions="row.sessions" show-day-date="true"></tx-agenda-list-beta>
    </section>
  `,
})
export class PersonSessionsComponent extends PersonSection {
  private readonly modules = inject(Module).cache;
  private readonly sessions = inject(Session).cache;

  readonly rows = derived(
    () => [this.modules.query({ type: 'agenda' }), this.sessions.query(), this.card.personId],
    (modules, all, person) => {
      const own = all.filter(
        ({ participant_groups: groups, speakers }) =>
          speakers?.includes(person) || groups?.some(({ people }) => people?.includes(person)),
      );
      return modules
        .map((module) => ({ module, sessions: own.filter(({ agenda }) => agenda === module.id) }))
        .filter(({ sessions }) => sessions.length > 0);
    },
  );
}

@Component({
  selector: 'txPersonCustomFields',
  require,
  template: `
    <tx-custom-fields field-type="people" object-id="$ctrl.getObjectId()">
      <tx-custom-fields-list></tx-custom-fields-list>
    </tx-custom-fields>
  `,
})
export class PersonCustomFieldsComponent extends PersonSection {
  getObjectId(): number {
    return this.card.personId;
  }
}

@Component({
  selector: 'txPersonSocialMedia',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.hasPersonSocialMedia()">
      <h2 translate="PEOPLE_SOCIAL_MEDIA_TITLE"></h2>
      <div class="tx-social-row">
        <tx-social-media
          ng-repeat="entry in $ctrl.getPersonSocialMedia() track by entry.uuid"
          social-media="entry"
        ></tx-social-media>
      </div>
    </section>
  `,
})
export class PersonSocialMediaComponent extends PersonSection {
  hasPersonSocialMedia(): boolean {
    return this.getPersonSocialMedia().some((entry) => linksOf(entry).length > 0);
  }

  getPersonSocialMedia() {
    return this.card.getPersonSocialMedia();
  }
}

@Component({
  selector: 'txPersonDocuments',
  require,
  template: `
    <tx-documents-section
      heading="PEOPLE_DOCUMENTS_TITLE"
      documents="$ctrl.getDocuments()"
    ></tx-documents-section>
  `,
})
export class PersonDocumentsComponent extends PersonSection {
  getDocuments() {
    return this.card.getDocuments();
  }
}

@Component({
  selector: 'txPersonCardTabBar',
  transclude: true,
  template: '<div class="tx-tab-bar" ng-transclude></div>',
})
export class PersonCardTabBarComponent {}

@Component({
  selector: 'txPersonCardTabBarItem',
  inputs: { icon: '@', text: '@' },
  template: `
    <button class="tx-action" type="button">
      <tx-icon name="{{ $ctrl.icon }}"></tx-icon>
      <span translate="{{ $ctrl.text }}"></span>
    </button>
  `,
})
export class PersonCardTabBarItemComponent {
  icon!: string;
  text!: string;
}
