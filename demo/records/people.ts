/*
 * Builds the records of people, their groups and their custom fields. Person 5 is the centre: the
 * social link names it in `profile` and the custom value in `object_id`. A custom value also names
 * its field, "f-1", so a label and its content come from two records that must agree. As the
 * defaults are spread first, any field can be replaced by the caller.
 */
import type {
  CustomFieldGroupRecord,
  CustomFieldRecord,
  CustomFieldValueRecord,
} from '@app/data/custom-fields/custom-fields.models';
import type {
  PeopleGroupRecord,
  PeopleModuleRecord,
  PeopleVisibilityRecord,
  PersonRecord,
  SocialInfoRecord,
} from '@app/data/people/people.models';

/**
 * The email is filled in but `show_email` is false, so a test of a visible address has to set the
 * flag.
 */
export function person(given: Partial<PersonRecord> = {}): PersonRecord {
  return {
    app: 'demo',
    id: 5,
    user: 'ann',
    title: '',
    first_name: 'Ann',
    last_name: 'Lee',
    job_title: 'Engineer',
    company: 'Acme',
    email: 'ann@example.com',
    phone: '',
    website: '',
    address: '',
    location: '',
    about: '',
    picture: null,
    app_picture: null,
    documents: [],
    peoplegroups: [],
    chat_enabled: true,
    chat_email_enabled: true,
    meetings_can_invite: true,
    meetings_can_be_invited: true,
    show_email: false,
    show_phone: false,
    show_in_people_modules: true,
    challenge_score: 0,
    personal_agenda: [],
    read_alerts: [],
    archived_alerts: [],
    ...given,
  };
}

export function peopleGroup(given: Partial<PeopleGroupRecord> = {}): PeopleGroupRecord {
  return { app: 'demo', uuid: 'pg-1', label: 'Speakers', ...given };
}

/**
 * Applies to the event and names no person. `email` is true while `show_email` is false: the two
 * are separate flags.
 */
export function peopleVisibility(
  given: Partial<PeopleVisibilityRecord> = {},
): PeopleVisibilityRecord {
  return {
    app: 'demo',
    title: true,
    first_name: true,
    last_name: true,
    job_title: true,
    company: true,
    email: true,
    phone: true,
    website: true,
    address: true,
    location: true,
    about: true,
    picture: true,
    show_email: false,
    ...given,
  };
}

export function socialInfo(given: Partial<SocialInfoRecord> = {}): SocialInfoRecord {
  return { app: 'demo', uuid: 's-1', profile: 5, site: 'twitter', info: 'ann', ...given };
}

export function peopleModule(given: Partial<PeopleModuleRecord> = {}): PeopleModuleRecord {
  return {
    module: 24,
    people_display: 'all',
    people: [],
    peoplegroups: [],
    ...given,
  };
}

export function customField(given: Partial<CustomFieldRecord> = {}): CustomFieldRecord {
  return {
    uuid: 'f-1',
    key: 'Diet',
    field_type: 'people',
    data_type: 'text',
    display: 'everyone',
    editable: 'person',
    order: 1,
    bg_color: '#ffffff',
    text_color: '#000000',
    ...given,
  };
}

/**
 * Starts with no fields; customField() does not name a group, so this list is the only link
 * between them.
 */
export function customFieldGroup(
  given: Partial<CustomFieldGroupRecord> = {},
): CustomFieldGroupRecord {
  return {
    app: 'demo',
    id: 1,
    field_type: 'people',
    key: 'About you',
    custom_fields: [],
    order: 1,
    tooltip: '',
    bg_color: '#ffffff',
    text_color: '#000000',
    ...given,
  };
}

/**
 * `object_id` is text, "5", while person() has the number 5. A strict comparison of the two fails
 * without a conversion.
 */
export function customFieldValue(
  given: Partial<CustomFieldValueRecord> = {},
): CustomFieldValueRecord {
  return {
    app: 'demo',
    uuid: 'v-1',
    custom_field: 'f-1',
    content_type: 'people',
    object_id: '5',
    value: 'Vegan',
    ...given,
  };
}
