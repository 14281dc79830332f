import type { Account } from '../event-data';

/** Who can sign in; every event has a person with the same user name. */
export const accounts: Account[] = ['ann', 'ben', 'tom', 'eve'].map((username, index) => ({
  id: index + 1,
  username,
  email: `${username}@example.com`,
  password: 'demo1234',
  // Eve has not opened the link that confirms her address.
  valid_email: username !== 'eve',
}));
