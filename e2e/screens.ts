/**
 * Every screen, by an address in the demo's events: add yours. `LOOKS=1 npm run e2e -- screens` keeps
 * pictures of them in `.tmp/looks`, to see them all after a change of the shared styles.
 */
export const screens: [name: string, path: string, user?: string][] = [
  ['home', '/demo/modules/10', 'ann'],
  ['programme', '/demo/modules/20', 'ann'],
  ['schedule', '/demo/user/personal-agenda', 'ann'],
  ['session', '/demo/session/11', 'ann'],
  ['streams', '/demo/modules/38', 'ann'],
  ['stream', '/demo/stream/7', 'ann'],
  ['maps', '/demo/modules/22', 'ann'],
  ['map', '/demo/map/30', 'ann'],
  ['documents', '/demo/modules/23', 'ann'],
  ['boards', '/demo/modules/31', 'ann'],
  ['questions', '/demo/qanda/12', 'ann'],
  ['surveys', '/demo/modules/32', 'ann'],
  ['survey', '/demo/poll/9', 'ann'],
  ['survey’s end', '/demo/poll-complete', 'ann'],
  ['own surveys', '/demo/survey/personal', 'ann'],
  ['live poll', '/demo/live-polling/3', 'ann'],
  ['people', '/demo/modules/24', 'ann'],
  ['person', '/demo/people/5', 'ben'],
  ['everybody', '/demo/user/whos-attending', 'ann'],
  ['companies', '/demo/modules/27', 'ann'],
  ['company', '/demo/company/1', 'ann'],
  ['booths', '/demo/modules/29', 'ann'],
  ['booth', '/demo/infobooth/14', 'ann'],
  ['meetings', '/demo/meetings/manage', 'ann'],
  ['meeting', '/demo/meetings/detail/54', 'ann'],
  ['whom to meet', '/demo/meetings/schedule/people', 'ann'],
  ['when to meet', '/demo/meetings/schedule/people?personId=9', 'ann'],
  ['game', '/demo/modules/35', 'ann'],
  ['leaderboard', '/demo/modules/35/gamification/leaderboard', 'ann'],
  ['challenge', '/demo/challenge/5', 'ann'],
  ['page', '/demo/modules/13', 'ann'],
  ['another site', '/demo/modules/12', 'ann'],
  ['alerts', '/demo/user/alerts', 'ann'],
  ['chats', '/demo/chats', 'ann'],
  ['chat', '/demo/chat/40', 'ann'],
  ['language', '/demo/language', 'ann'],
  ['profile', '/demo/user/profile', 'ann'],
  ['search', '/demo/search?search=street', 'ann'],
  ['feed', '/demo/modules/36', 'ann'],
  ['post', '/demo/post/98', 'ann'],
  ['notes', '/demo/user/notes', 'ann'],
  ['note', '/demo/note/?noteId=81', 'ann'],
  ['social media', '/demo/modules/16', 'ann'],
  ['portal', '/portal/modules/30', 'ann'],
  ['portal event', '/portal/portal-app/30/2', 'ann'],
  ['sign-in', '/members'],
  ['passcode', '/workshop'],
];

const TELLING = /^(home|programme|session|map|documents|survey|alerts|chat|sign-in)$/;

/** For what hardly ever finds a fault: a few of them, and all with `npm run e2e:odd`. */
export const tellingScreens = screens.filter(([name]) => process.env['ALL'] || TELLING.test(name));
