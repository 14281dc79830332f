import { pick, pickBy } from 'es-toolkit';
import { Component, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import {
  $txCustomFieldValue,
  type CustomFieldValueRecord,
} from '@app/data/custom-fields/custom-fields.models';
import { records } from '@app/data/loading/records';
import { LATE } from '@app/data/loading/throttle';
import { inTime } from '@app/data/loading/wait';
import type { Entity } from '@app/data/models/model';
import {
  isSamePerson,
  People,
  SocialInfo,
  type Person,
  type SocialInfoRecord,
  type SocialSite,
} from '@app/data/people/people.models';
import { failureLine } from '@app/data/requests/request-line';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { focusFirstFault } from '@app/shared/forms/field-messages.directive';
import '@app/shared/records/records-notice.component';
import '@app/shell/errors/failures.service';
import { OWN_LISTS, OwnPersonService } from '../own-person.service';
import template from './profile-edit.component.html';
import style from './profile-edit.component.css';

type CustomFieldValue = Entity<CustomFieldValueRecord>;
type Social = Entity<SocialInfoRecord>;

/** What the cards change of the person. */
const WRITTEN = {
  fields: [
    ...['title', 'first_name', 'last_name', 'show_email', 'job_title', 'company', 'about'],
    ...['website', 'phone', 'show_phone', 'address', 'app_picture'],
    ...['chat_enabled', 'chat_email_enabled'],
  ],
};

/** How long a save waits for what it has to know: as long as a change may be on its way. */
const LONGEST = 30_000;

/** What is typed beside that. */
interface Others {
  values: CustomFieldValueRecord[];
  links: Partial<Record<SocialSite, string>>;
}
const NONE: Others = { values: [], links: {} };

/** The attendee's own profile. Its cards edit the person; one save writes what all of them changed. */
@Component({ selector: 'txProfileEdit', require: { txApp: '^txApp' }, template, style })
export class ProfileEditComponent {
  appName = '';
  /** Nothing until the stored ones are known: saved before, they would be there twice. */
  socialInfo?: Social[];
  changed_custom_field_values: CustomFieldValue[] = [];
  saving = false;
  importing = false;
  /** A new picture that is on its way: false when it was lost. */
  picture?: Promise<boolean>;
  /** A phone has a camera of its own to ask. */
  readonly isNative = inject('device').isNative();
  private readonly txApp!: { getApp(): AppRecord | undefined };
  private readonly $translate = inject('$translate');
  private readonly CustomFieldValue = inject($txCustomFieldValue);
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
  private loaded?: Person;
  /** As the server had it when the form was filled. */
  private stored?: Person;
  private user?: string;

  $onInit(): void {
    this.appName = this.txApp.getApp()!.url_name;
    this.navigation.stamp();
  }

  readonly records = records({
    // Once for each user: what is being edited is not read again.
    lists: { person: async () => this.own.getUsername() !== this.user && this.fetchUser() },
  });

  get person(): Person | undefined {
    return this.loaded && this.drafts.edit(this.appName, 'profile', this.loaded, WRITTEN);
  }

  private get others(): Others {
    return this.drafts.draft(this.appName, 'profile links', NONE);
  }

  isReady(): boolean {
    return !!this.person;
  }

  /** What was changed and never saved is there again later, and would look like saved. */
  hasChanges(): boolean {
    const places = ['profile', 'profile links'];
    return !!this.picture || places.some((place) => this.drafts.hasTyped(this.appName, place));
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
    this.loaded = this.user = undefined;
    if (!user) return;
    const person = await this.own.load(this.appName);
    if (!person) return;
    // A copy, so that the rest of the page shows what is written, or a new picture, only when it is saved.
    this.loaded = new this.People(person);
    this.stored = new this.People(person);
    this.user = user;
    this.changed_custom_field_values = this.others.values.map(
      (value) => new this.CustomFieldValue(value),
    );
    const { cache } = this.SocialInfo;
    const isKnown = await this.people.fetchSocialInfo(this.appName).then(
      () => true,
      () => cache.query({ app: this.appName }).length > 0,
    );
    if (isKnown) this.fetchSocialInfo();
  }

  /** Copies, so that others see a link only when it is saved. */
  fetchSocialInfo(): void {
    const stored = this.SocialInfo.cache.query({ profile: this.person!.id });
    this.socialInfo = stored.map((record) => new this.SocialInfo(record));
    const typed = Object.entries(this.others.links) as [SocialSite, string][];
    for (const [site, info] of typed) this.setLink(site, info);
  }

  getLink(site: SocialSite): Social | undefined {
    return this.socialInfo?.find((record) => record.site === site);
  }

  setLink(site: SocialSite, info: string): void {
    const record = this.getLink(site);
    if (record) record.info = info;
    else this.socialInfo?.push(new this.SocialInfo({ site, info }));
    this.others.links[site] = info;
  }

  onChangedCustomFieldValue(value: CustomFieldValue): void {
    this.changed_custom_field_values = [
      ...this.changed_custom_field_values.filter(
        (other) => other.custom_field !== value.custom_field,
      ),
      value,
    ];
    this.others.values = this.changed_custom_field_values.map((each) => ({ ...each }));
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
      await Promise.all([this.saveSocialInfo(), this.saveCustomField(), this.savePerson()]);
      this.drafts.drop(app, 'profile links');
      // What others see of the person.
      const publicly = this.People.get({ app, id }).$promise;
      await inTime(
        publicly.then((person) => this.People.cache.push(person, app)),
        LATE,
      );
      void this.toasts.success(this.$translate.instant('USER_PROFILE_PROFILE_UPDATED'));
    } catch (failure) {
      console.error('The profile was not saved.', failureLine(failure));
      this.failures.tell(failure);
    }
    this.saving = false;
  }

  /** The whole person is sent: what another device has changed since would be undone. */
  async savePerson(): Promise<void> {
    const { stored, user } = this;
    const shown = pick(this.person!, WRITTEN.fields as (keyof Person)[]);
    const changed = pickBy(shown, (value, field) => value !== stored![field]);
    const latest = await answerOf(this.People.getProfile({ app: this.appName }).$promise);
    if (user !== this.own.getUsername()) throw new Error('Somebody else is signed in.');
    const person = new this.People({ ...latest, ...changed });
    await this.People.updateProfile({ app: person.app }, person).$promise;
    this.drafts.drop(this.appName, 'profile');
    this.loaded = new this.People(person);
    this.stored = new this.People(person);
    const own = this.token.getPerson();
    if (!isSamePerson(own, person)) return;
    this.token.setPerson(new this.People({ ...person, ...pick(own, OWN_LISTS) }));
  }

  async saveSocialInfo(): Promise<void> {
    const { cache } = this.SocialInfo;
    const { appName: app, socialInfo = [] } = this;
    const profile = this.person!.id;
    await findStored(
      socialInfo,
      () => this.SocialInfo.query({ app }).$promise,
      (stored, { site }) => stored.profile === profile && stored.site === site,
    );
    const save = async (record: Social) => {
      Object.assign(record, { app, profile });
      if (record.info) {
        cache.push(await record.$save(), app);
      } else if (record.uuid) {
        await record.$remove();
        cache.remove(record.uuid, app);
        this.socialInfo = this.socialInfo?.filter((other) => other !== record);
      }
    };
    await Promise.all(socialInfo.map(save));
  }

  async saveCustomField(): Promise<void> {
    const { cache } = this.CustomFieldValue;
    const { appName: app } = this;
    const object_id = `${this.person!.id}`;
    await findStored(
      this.changed_custom_field_values,
      () => this.CustomFieldValue.query({ app, content_type: 'people', object_id }).$promise,
      (stored, { custom_field }) => stored.custom_field === custom_field,
    );
    const save = async (value: CustomFieldValue) => {
      Object.assign(value, { app, object_id });
      cache.push(await value.$save(), app);
      // With its id: it must not be stored a second time.
      this.onChangedCustomFieldValue(value);
    };
    await Promise.all(this.changed_custom_field_values.map(save));
  }
}

/**
 * An attendee has one link a site and one value a field. What looks new here may be stored: by another device, or by a
 * request whose answer was lost. With its id it is changed, not made a second time.
 */
async function findStored<T extends { uuid: string }>(
  written: readonly T[],
  ask: () => PromiseLike<T[]>,
  isSame: (stored: T, record: T) => boolean,
): Promise<void> {
  const fresh = written.filter(({ uuid }) => !uuid);
  if (fresh.length === 0) return;
  const stored = await answerOf(ask());
  for (const record of fresh) {
    const found = stored.find((other) => isSame(other, record));
    if (found) record.uuid = found.uuid;
  }
}

/** Nobody waits for a request that hangs: the attendee is told, and may save again. */
async function answerOf<T extends object>(asked: PromiseLike<T>): Promise<T> {
  const answer = await inTime(asked, LONGEST);
  if (!answer) throw new Error('No answer has come.');
  return answer;
}
