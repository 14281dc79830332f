import type { Account } from '../event-data';

/** Whose person each account is, by person id: the same in every event. */
export const userNames: Record<number, string> = { 5: 'ann', 9: 'ben', 13: 'tom', 17: 'eve' };

export const accounts: Account[] = Object.values(userNames).map((username, index) => ({
  id: index + 1,
  username,
  email: `${username}@example.com`,
  password: 'demo1234',
  // Eve has not opened the link that confirms her address.
  valid_email: username !== 'eve',
}));
