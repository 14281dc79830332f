import type { PersonRecord } from '@app/data/people/people.models';
import { person } from '../records';
import { userNames } from './accounts';
import { names } from './names';

const EVERYBODY = names.length;

/** One of the people of the demo. Every fourth has no picture. */
export function participant(id: number, given: Partial<PersonRecord> = {}): PersonRecord {
  const [title, first_name, last_name, job_title, company] = names[id - 1];
  const user = userNames[id];
  // Tom neither chats nor invites: the page offers him neither.
  const sociable = user !== 'tom';
  const slug = slugOf(`${first_name} ${last_name}`) || `guest-${id}`;
  const picture = id % 4 ? `/img/${slug}.png` : null;
  return person({
    id,
    user: user ?? slug,
    title,
    first_name,
    last_name,
    job_title,
    company,
    email: user ? `${user}@example.com` : `${slug}@example.org`,
    picture,
    app_picture: picture,
    chat_enabled: sociable,
    meetings_can_invite: sociable,
    ...given,
  });
}

/** The first people of the list, among them everybody who has an account. */
export function participants(count: number): PersonRecord[] {
  return Array.from({ length: count }, (_, index) => participant(index + 1));
}

export function nameOf(id: number): string {
  const [, first, last] = names[id - 1];
  return `${first} ${last}`;
}

/** So many different people, always the same ones from the same start: who likes, votes or plays. */
export function crowd(count: number, start: number): number[] {
  // A step that shares no factor with the number of people comes by each of them once.
  return Array.from({ length: count }, (_, index) => ((start + index * 7) % EVERYBODY) + 1);
}

/** The letters of a name as an address can carry them. */
export function slugOf(text: string): string {
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f']/g, '')
    .replace(/[łŁ]/g, 'l')
    .replace(/[øØ]/g, 'o')
    .replace(/ı/g, 'i')
    .replace(/Þ/g, 'Th')
    .toLowerCase()
    .replace(/ß/g, 'ss')
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
}
