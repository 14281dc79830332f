import type { Browser, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';

/**
 * What conference networks do to each request of a start and of each screen, one at a time. A few run each time; all of
 * them by `npm run e2e:odd`.
 *
 * Add your screen: its address, and a text that only its content shows.
 */
const screens: Record<string, { path: string; content: string; user?: string }> = {
  home: { path: '/demo', content: 'Programme' },
  programme: { path: '/demo/modules/20/agenda/list', content: 'Welcome to Morrowfield' },
  'own programme': {
    path: '/demo/user/personal-agenda',
    content: 'The fifteen-year street',
    user: 'ann',
  },
  documents: { path: '/demo/modules/23/document/list', content: 'Programme' },
  maps: { path: '/demo/modules/22/map', content: 'Main hall' },
  map: { path: '/demo/map/30', content: 'Registration' },
  page: { path: '/demo/modules/13/html', content: 'Getting here' },
  profile: { path: '/demo/user/profile', content: 'Details', user: 'ann' },
  login: { path: '/members', content: 'Log In' },
  portal: { path: '/portal/modules/30/portal', content: 'Our events' },
};

const answers: Record<string, object> = {
  'a failure': { status: 500 },
  nothing: { status: 200, body: '' },
  'no list': { status: 200, body: {} },
  'the page of the wireless network': { status: 200, body: '<!doctype html><p>Sign in</p>' },
  'no answer': { hang: true },
};
