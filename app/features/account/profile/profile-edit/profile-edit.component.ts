import { isEmptyObject, keyBy, noop, pick, withTimeout } from 'es-toolkit';
import { Component, derived, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import {
  $txCustomField,
  $txCustomFieldValue,
  type CustomFieldValue,
} from '@app/data/custom-fields/custom-fields.models';
import { DraftsService, type Rules } from '@app/data/drafts/drafts.service';
import { records } from '@app/data/loading/records';
import { LATE } from '@app/data/loading/throttle';
import { inTime } from '@app/data/loading/wait';
import {
  isSamePerson,
  People,
  SocialInfo,
  type Person,
  type PersonRecord,
  type SocialInfoRecord,
  type SocialSite,
} from '@app/data/people/people.models';
import { LONGEST_WRITE } from '@app/data/requests/hanging.interceptor';
import { failureLine } from '@app/data/requests/request-line';
import { focusFirstFault } from '@app/shared/forms/field-messages.directive';
import '@app/shared/records/records-notice.component';
import '@app/shell/errors/failures.service';
import { OWN_LISTS, OwnPersonService } from '../own-person.service';
import template from './profile-edit.component.html';
import style from './profile-edit.component.css';

/** What the cards change of the person. */
const WRITTEN: Rules<PersonRecord> = {
  fields: [
    'title',
    'first_name',
    'last_name',
    'show_email',
    'job_title',
    'company',
    'about',
    'website',
    'phone',
    'show_phone',
    'address',
    'app_picture',
    'chat_enabled',
    'chat_email_enabled',
  ],
};

/** Texts that are records of their own: links by their site, the organiser's fields by their id. */
type Texts = Partial<Record<string, string>>;

/** Where what is typed lies until it is saved. */
const PERSON = 'profile';
const LINKS = 'profile social-info';
const FIELDS = 'profile custom-fields';

/** The attendee's own profile. Its cards edit the person; one save writes what all of them changed. */
@Component({ selector: 'txProfileEdit', require: { txApp: '^txApp' }, template, style })
export class ProfileEditComponent {
  appName = '';
  saving = false;
  importing = false;
  /** A new picture that is on its way: false when it was lost. */
  picture?: Promise<boolean>;
  /** A phone has a camera of its own to ask. */
  readonly isNative = inject('device').isNative();
  private readonly txApp!: { getApp(): AppRecord | undefined };
  private readonly $translate = inject('$translate');
  private readonly CustomFieldValue = inject($txCustomFieldValue);
  private readonly CustomField = inject($txCustomField);
  private readonly People = inject(People);
  private readonly SocialInfo = inject(SocialInfo);
  private readonly element = inject('$element')[0]!;
  private readonly failures = inject('$txFailures');
  private readonly navigation = inject('$txNavigation');
  private readonly own = inject(OwnPersonService);
  private readonly people = inject('$txPeopleService');
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private readonly drafts = inject(DraftsService);
  /** Whose record has been read for this screen. */
  private user?: string;

  /** What was typed into the organiser's fields on an earlier visit. */
  readonly getTypedFields = derived(
    () => [this.own.getUsername()],
    (): Texts => this.drafts.changes(this.appName, FIELDS),
  );
  private readonly storedLinks = derived(
    () => [this.SocialInfo.cache.query(this.linksHere())],
    (links): Texts => Object.fromEntries(links.map(({ site, info }) => [site, info])),
  );
  private readonly storedFields = derived(
    () => [this.CustomFieldValue.cache.query(this.valuesHere())],
    (values): Texts => Object.fromEntries(values.map((value) => [value.custom_field, value.value])),
  );

  $onInit(): void {
    this.appName = this.txApp.getApp()!.url_name;
    this.navigation.stamp();
  }

  readonly records = records({
    lists: {
      // Once for each user: what is being edited is not read again.
      person: async () => this.own.getUsername() !== this.user && this.fetchUser(),
      links: (app) => this.people.fetchSocialInfo(app),
    },
  });

  /** A form on the record as the device knows it: the attendee may have saved it on another page, too. */
  get person(): PersonRecord | undefined {
    const stored = this.token.getKeptPerson(this.appName);
    return stored && this.drafts.edit(this.appName, PERSON, stored, WRITTEN);
  }

  /** By site. Nothing until the stored ones are known: saved before, they would be there twice. */
  get socialInfo(): Texts | undefined {
    const { appName: app, records } = this;
    const isKnown =
      records.lists.links === 'loaded' || this.SocialInfo.cache.query({ app }).length > 0;
    return isKnown ? this.drafts.edit(app, LINKS, this.storedLinks(), {}) : undefined;
  }

  isReady(): boolean {
    return !!this.person;
  }

  /** What was changed and never saved is there again later, and would look like saved. */
  hasChanges(): boolean {
    const isChanged = (place: string) => !isEmptyObject(this.drafts.changes(this.appName, place));
    return !!this.picture || [PERSON, LINKS, FIELDS].some(isChanged);
  }

  isSaving(): boolean {
    return this.saving;
  }

  isImporting(): boolean {
    return this.importing;
  }

  getPerson(): Person | undefined {
    return this.token.getPerson();
  }

  async fetchUser(): Promise<void> {
    const user = this.own.getUsername();
    if (user && (await this.own.load(this.appName))) this.user = user;
  }

  onChangedCustomFieldValue({ custom_field, value }: CustomFieldValue): void {
    const fields = this.drafts.edit(this.appName, FIELDS, this.storedFields(), {});
    fields[custom_field] = value;
  }

  /** A stored value may be wrong, too: the attendee is led to it. */
  submit(isValid: boolean): void {
    if (this.importing) return;
    if (isValid || !focusFirstFault(this.element)) void this.onSubmit();
  }

  async onSubmit(): Promise<void> {
    if (this.saving || !this.person) return;
    const { appName: app } = this;
    const { id } = this.person;
    this.saving = true;
    void this.toasts.notify(this.$translate.instant('USER_PROFILE_UPDATE_PROFILE'));
    // Saved before it has come, the profile would keep the old one.
    if ((await this.picture) === false) {
      this.saving = false;
      return;
    }
    try {
      const saves = [this.saveSocialInfo(), this.saveCustomField(), this.savePerson()];
      // Nothing may be on its way any more when the attendee saves again.
      await Promise.allSettled(saves);
      await Promise.all(saves);
      // What others see of the person. All is saved, though that may not come.
      const publicly = this.People.get({ app, id }).$promise;
      const shown = publicly.then((person) => this.People.cache.push(person, app), noop);
      await inTime(shown, LATE);
      void this.toasts.success(this.$translate.instant('USER_PROFILE_PROFILE_UPDATED'));
    } catch (failure) {
      console.error('The profile was not saved.', failureLine(failure));
      this.failures.tell(failure);
    }
    this.saving = false;
  }

  /** The whole person is sent: what another device has changed since would be undone. */
  async savePerson(): Promise<void> {
    const { appName: app } = this;
    const user = this.own.getUsername();
    const changes = this.drafts.changes<PersonRecord>(app, PERSON);
    if (isEmptyObject(changes)) return;
    const latest = await answerOf(this.People.getProfile({ app }).$promise);
    if (user !== this.own.getUsername()) throw new Error('Somebody else is signed in.');
    const person = new this.People({ ...latest, ...changes });
    await this.People.updateProfile({ app }, person).$promise;
    this.drafts.saved(app, PERSON, changes);
    const own = this.token.getPerson();
    if (!isSamePerson(own, person)) return;
    this.token.setPerson(new this.People({ ...person, ...pick(own, OWN_LISTS) }));
  }

  async saveSocialInfo(): Promise<void> {
    const { cache } = this.SocialInfo;
    const here = this.linksHere();
    const { app, profile } = here;
    const ask = () => this.SocialInfo.query({ app }).$promise;
    const siteOf = (record: SocialInfoRecord) => (record.profile === profile ? record.site : '');
    await this.saveTexts(LINKS, cache.query(here), ask, siteOf, async (site, info, stored) => {
      const record = new this.SocialInfo({ ...stored, ...here, site: site as SocialSite, info });
      if (info) {
        cache.push(await record.$save(), app);
      } else if (record.uuid) {
        await record.$remove();
        cache.remove(record.uuid, app);
      }
    });
  }

  async saveCustomField(): Promise<void> {
    const { cache } = this.CustomFieldValue;
    const here = this.valuesHere();
    const ask = () => this.CustomFieldValue.query(here).$promise;
    const fieldOf = (record: CustomFieldValue) => record.custom_field;
    // Organisers may have removed one since, even the last: it shows nowhere, and would fail with each save.
    const isGone = async (field: string) => {
      if (this.CustomField.cache.single(field)) return false;
      const fields = await answerOf(this.CustomField.query({ app: here.app }).$promise);
      return !fields.some(({ uuid }) => uuid === field);
    };
    await this.saveTexts(FIELDS, cache.query(here), ask, fieldOf, async (field, value, stored) => {
      if (await isGone(field)) return;
      const record = new this.CustomFieldValue({ ...stored, ...here, custom_field: field, value });
      cache.push(await record.$save(), here.app);
    });
  }

  /**
   * An attendee has one link a site and one value a field. What looks new here may be stored: by another device, or by a
   * request whose answer was lost. With its id it is changed, not made a second time.
   */
  private async saveTexts<R>(
    place: string,
    known: readonly R[],
    ask: () => PromiseLike<R[]>,
    nameOf: (record: R) => string,
    save: (name: string, text: string, stored?: R) => Promise<void>,
  ): Promise<void> {
    const changes = this.drafts.changes<Record<string, string>>(this.appName, place);
    const names = Object.keys(changes);
    let stored = keyBy(known, nameOf);
    if (!names.every((name) => name in stored)) {
      stored = { ...keyBy(await answerOf(ask()), nameOf), ...stored };
    }
    await Promise.all(names.map((name) => save(name, changes[name]!, stored[name])));
    this.drafts.saved(this.appName, place, changes);
  }

  /** Which links are the attendee's. */
  private linksHere() {
    return { app: this.appName, profile: this.person?.id };
  }

  /** Which values are the attendee's. */
  private valuesHere() {
    const { appName: app, person } = this;
    return { app, content_type: 'people' as const, object_id: `${person?.id}` };
  }
}

/** Nobody waits for a request that hangs: the attendee is told, and may save again. */
function answerOf<T>(asked: PromiseLike<T>): Promise<T> {
  return withTimeout(async () => asked, LONGEST_WRITE);
}
