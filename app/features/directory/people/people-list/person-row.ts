import { h, type VNode } from 'snabbdom';
import {
  fullName,
  initials,
  type PeopleVisibilityRecord,
  type PersonRecord,
} from '@app/data/people/people.models';
import type { PersonIconNode } from '@app/shared/nodes/nodes';

/** What lists show of a person, whose whole record need not be there. */
export type ListedPerson = Pick<
  PersonRecord,
  'id' | 'title' | 'first_name' | 'last_name' | 'job_title' | 'company' | 'app_picture'
>;

/** What all rows of a list share. */
export interface RowSurroundings {
  icons: PersonIconNode;
  /** Which fields may be seen. Until it is known, none but the picture. */
  fields?: PeopleVisibilityRecord;
  /** Where a person opens; absent where people are chosen. */
  address?(person: ListedPerson): string;
}

export function personRow(
  person: ListedPerson,
  { address, fields, icons }: RowSurroundings,
  isSelected: boolean,
): VNode {
  const { app_picture: image, first_name, id, last_name } = person;
  const shown = (field: keyof PeopleVisibilityRecord & keyof ListedPerson) =>
    fields?.[field] === true && person[field] ? String(person[field]) : '';
  const name = fullName(shown('title'), shown('first_name'), shown('last_name'));
  const content = [
    icons.create({ image, text: initials(first_name, last_name) }),
    h('span.is-wide', [
      line('strong.name', name),
      line('small.tx-soft.job_title', shown('job_title')),
      line('small.tx-soft.company', shown('company')),
    ]),
  ];
  const attrs = { class: `tx-people-list-item tx-people-list-item-${id}` };
  return h('li', { attrs }, [
    address
      ? h('a.tx-row', { attrs: { href: address(person) } }, content)
      : h('button.tx-row', { attrs: { type: 'button', 'aria-pressed': `${isSelected}` } }, content),
  ]);
}

function line(look: string, text: string): VNode | undefined {
  return text ? h(`${look}.tx-cut`, { attrs: { dir: 'auto' } }, text) : undefined;
}
