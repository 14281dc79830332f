import type { PersonRecord } from '@app/data/people/people.models';
import { omit, pick } from 'es-toolkit/object';
import type { LiveEvent } from '../live-event';
import { Refusal, unauthorized } from '../refusal';
import { signedIn, text, type Ask, type Rules } from '../rules';
import { known, settings } from './general';
import { chosen, inOrder } from './lists';

const BY_NAME = {
  order_by: 'field' as const,
  fields: [
    { field: 'last_name', direction: 'ascending' as const },
    { field: 'first_name', direction: 'ascending' as const },
  ],
};

/** Nobody changes these by saving the own profile. */
const NOT_THEIRS = [
  'user',
  'peoplegroups',
  'challenge_score',
  'personal_agenda',
  'read_alerts',
  'archived_alerts',
];

/** One's own profile, other people, and the fields that the organiser added. */
export const peopleRules: Rules = {
  'GET apps/:app/edit-profile/': signedIn(({ event, me }) => profile(event, me)),
  'PATCH apps/:app/edit-profile/': signedIn(({ event, me, body }) => {
    event.change('person', me, known(me, omit(body, NOT_THEIRS)));
    return profile(event, me);
  }),

  'GET apps/:app/modules/:module/people/peoples/': peopleOfModule,

  'GET apps/:app/custom-fields/': ({ event, query }) =>
    event.where('customField', pick(query, ['field_type'])),
  'GET apps/:app/custom-field-groups/': ({ event, query }) =>
    event.where('customFieldGroup', pick(query, ['field_type'])),
  'GET apps/:app/custom-values/': ({ event, query }) =>
    event.where('customFieldValue', pick(query, ['content_type', 'object_id'])),
  'POST apps/:app/custom-fields/:field/values/': signedIn(({ event, params, body }) => {
    const field = event.get('customField', params.field);
    const { object_id, value } = body;
    return event.add('customFieldValue', {
      custom_field: field.uuid,
      content_type: field.field_type,
      object_id: String(object_id),
      value: String(value ?? ''),
    });
  }),

  'POST apps/:app/download-personal-data/': signedIn(({ user, body }) => {
    if (text(body, 'password') !== user.password) {
      throw new Refusal(422, { password: ['The password is wrong.'] });
    }
    return {};
  }),
  'POST apps/:app/forget-me/': signedIn(({ world, user }) => {
    world.forget(user);
    return {};
  }),
};

function profile(event: LiveEvent, me: PersonRecord): PersonRecord {
  return { ...me, ...event.own(me) };
}

function peopleOfModule({ event, params, me }: Ask): PersonRecord[] {
  if (!me && event.data.closedPeopleModules.includes(Number(params.module))) throw unauthorized();
  const { people_display, people, peoplegroups } = settings(event, 'peopleModule', params);
  if (people_display === 'people') return chosen(event, 'person', people);
  const isMember = (person: PersonRecord) =>
    person.peoplegroups.some((group) => peoplegroups.includes(group));
  const all = event.all('person').filter((person) => person.show_in_people_modules);
  return inOrder(people_display === 'all' ? all : all.filter(isMember), BY_NAME);
}
