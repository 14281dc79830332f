import { People } from '@app/data/people/people.models';
import { inject } from '@app/kit';
import '@app/features/directory/people/people.routes';
import '@app/features/interaction/questions/questions.routes';
import '@app/features/interaction/surveys/surveys.routes';
import { Qanda } from '@app/features/interaction/questions/questions.models';
import { $txNote } from '@app/features/social/notes/notes.models';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import { eventLayer } from '@app/testing/event-layer';
import { later } from '@app/testing/network';
import {
  agendaModule,
  app,
  board,
  note,
  peopleVisibility,
  person,
  session,
  track,
} from '@demo/records';
import { PeopleVisibility } from '@app/data/people/people.models';
import { AgendaFilter, AgendaModule, Session, type SessionRecord } from '../sessions.models';
import '../sessions.routes';
import './session-boards.component';
import './session-page.component';

const SESSION = 'apps/demo/sessions/11/';
const NOTES = 'apps/demo/users/ann/notes/';
const FOLLOW = 'apps/demo/sessions/11/subscribe/';

const go = vi.fn();
const tell = vi.fn();
const open = vi.spyOn(SidebarRightService.prototype, 'open').mockResolvedValue(undefined as never);

function show(
  record: Partial<SessionRecord> = {},
  answers: Record<string, unknown> = {},
  isVisitor = false,
) {
  const me = isVisitor ? undefined : person({ id: 5, personal_agenda: [] });
  const layer = eventLayer({
    answers: Object.assign(answers, { [SESSION]: session(record) }),
    fakes: {
      $txDialog: {},
      $txFailures: { tell },
    },
    frame: { getApp: () => app({ timezone: 'Asia/Tokyo' }) },
    go,
    me: () => me,
    params: { sessionId: '11' },
  });
  const caches = layer.run(() => ({
    notes: inject($txNote).cache,
    people: inject(People).cache,
    sessions: inject(Session).cache,
    settings: inject(AgendaModule).cache,
    tracks: inject(AgendaFilter).cache,
  }));
  layer.run(() => inject(PeopleVisibility)).cache.push(peopleVisibility());
  caches.sessions.push(session(record));
  const page = layer.render('<tx-app><tx-agenda-session></tx-agenda-session></tx-app>');
  const actions = () => [...page.host.querySelectorAll<HTMLElement>('.tx-tab-bar button')];
  const press = (name: string) => {
    actions()
      .find(({ textContent }) => textContent!.trim() === name)!
      .click();
    layer.check();
  };
  return { ...layer, ...caches, ...page, actions, press };
}

beforeEach(() => void [go, open, tell].forEach((fake) => fake.mockClear()));

describe("a session's page", () => {
  it('offers what the session has, and leads there', () => {
    expect(show().texts('.tx-tab-bar button')).toEqual(['MAKE NOTES', 'MY AGENDA']);
    const { press } = show({ qanda: 12, livepoll: 3, survey: 9 });
    for (const name of ['Q&A', 'Live Polling', 'Feedback']) press(name);
    expect(go.mock.calls).toEqual([
      ['app.qanda', { qandaId: 12 }],
      ['app.live-polling', { livePollGroupId: 3 }],
      ['app.module-survey-poll', { pollGroupId: 9, sessionId: 11, contentType: 'session' }],
    ]);
  });

  it("tells its day and times by the event's zone", () => {
    const { texts } = show({ start: '2027-05-05T20:00:00Z', end: '2027-05-05T21:30:00Z' });
    expect(texts('.facts p')[0]).toBe('Thursday 06 May 05:00 - 06:30');
  });

  it('asks visitors to sign in, and sends nothing for them', () => {
    const { press, sent } = show({}, {}, true);
    press('MAKE NOTES');
    press('MY AGENDA');
    expect(open).toHaveBeenCalledTimes(2);
    expect(sent.filter((request) => request !== SESSION)).toEqual([]);
  });

  it('follows the session once, however often it is asked', async () => {
    const { actions, press, sent, settle } = show({}, { [FOLLOW]: later(session()) });
    press('MY AGENDA');
    press('MY AGENDA');
    expect(actions().at(-1)!.querySelector('.tx-progress')).not.toBeNull();
    await settle();
    expect(sent.filter((request) => request === `POST ${FOLLOW}`)).toHaveLength(1);
    const button = actions().at(-1)!;
    expect(button.getAttribute('aria-pressed')).toBe('true');
    expect(button.querySelector('tx-icon')!.getAttribute('name')).toBe('event');
  });
});

describe('the note on a session', () => {
  const own = note({ id: 81, user: 'ann', content_type: 'session', object_id: 11 });

  it('is made once, and only when the server has none', async () => {
    const answers = [[], own];
    const { press, sent } = show(
      {},
      {
        get [NOTES]() {
          return later(answers.shift());
        },
      },
    );
    press('MAKE NOTES');
    press('MAKE NOTES');
    await vi.waitFor(() => expect(go).toHaveBeenCalledExactlyOnceWith('app.note', { noteId: 81 }));
    expect(sent.filter((request) => request.endsWith(NOTES))).toEqual([NOTES, `POST ${NOTES}`]);
  });

  it('opens when it is there already', async () => {
    const { press, sent } = show({}, { [NOTES]: later([own]) });
    press('MAKE NOTES');
    await vi.waitFor(() => expect(go).toHaveBeenCalledExactlyOnceWith('app.note', { noteId: 81 }));
    expect(sent).not.toContain(`POST ${NOTES}`);
  });

  it('leads nobody away who has gone elsewhere', async () => {
    const { press, scope, settle } = show({}, { [NOTES]: later([own]) });
    press('MAKE NOTES');
    scope.$destroy();
    await settle();
    expect(go).not.toHaveBeenCalled();
  });

  it('is not that of somebody else', async () => {
    const { notes, press } = show({}, { [NOTES]: 500 });
    notes.push(note({ id: 90, user: 'ben', content_type: 'session', object_id: 11 }));
    press('MAKE NOTES');
    await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce());
    expect(go).not.toHaveBeenCalled();
  });
});

describe('the people of a session', () => {
  const ben = person({ id: 9, title: '', first_name: 'Ben', last_name: 'Osei' });
  const mia = person({ id: 8, title: '', first_name: 'Mia', last_name: 'Roy' });

  it('stand in their groups; of who cannot be asked for, what is known shows', async () => {
    const { people, settle, texts } = show(
      {
        speakers: [9, 7, 8],
        participant_groups: [
          { id: 2, title: 'Hosts', order: 2, people: [9] },
          { id: 1, title: 'Panel', order: 1, people: [8, 7] },
          { id: 3, title: 'Guests', order: 3 },
        ],
      },
      { 'apps/demo/peoples/8/': mia, 'apps/demo/peoples/9/': 500, 'apps/demo/peoples/7/': 404 },
    );
    people.push(ben);
    await settle();
    expect(texts('tx-agenda-session-speakers :is(h2, h3, .name)')).toEqual([
      'Speakers',
      'Ben Osei',
      'Mia Roy',
      'Panel',
      'Mia Roy',
      'Hosts',
      'Ben Osei',
    ]);
  });

  it('are asked for when the organisers name others', async () => {
    const { host, sent, sessions, settle, texts } = show({}, { 'apps/demo/peoples/8/': mia });
    await settle();
    expect(host.querySelector('tx-agenda-session-speakers section')).toBeNull();
    sessions.push(session({ speakers: [8] }));
    await settle();
    await settle();
    expect(sent).toContain('apps/demo/peoples/8/');
    expect(texts('tx-agenda-session-speakers .name')).toEqual(['Mia Roy']);
  });
});

it.each([true, false])("a session's tracks are open as the agenda says: %s", (isOpen) => {
  const { check, host, settings, texts, tracks } = show({ tracks: [1] });
  tracks.push([
    track({ id: 1, name: 'Streets' }),
    track({ id: 2, name: 'Trams', parent_track: 1 }),
    track({ id: 3, name: 'Climate' }),
  ]);
  settings.push(agendaModule({ module: 20, show_filters_by_default: isOpen }));
  check();
  const shown = () => texts('tx-track-chips li');
  expect(shown()).toEqual(isOpen ? ['Streets', 'Trams'] : []);
  host.querySelector<HTMLElement>('tx-agenda-session-filters button')!.click();
  check();
  expect(shown()).toHaveLength(isOpen ? 0 : 2);
});

it('the boards of a session stand in a list of their own', () => {
  const { check, get, host, run, scope, texts } = show();
  run(() => inject(Qanda)).cache.push([
    board({ id: 1, session: 11, name: 'Ask Ngozi' }),
    board({ id: 2, session: 12 }),
  ]);
  const place = document.createElement('tx-agenda-session-qandas');
  host.querySelector('.tx-page')!.append(place);
  get('$compile')(place)(scope.$new());
  check();
  expect(texts('tx-qanda-list-item strong')).toEqual(['Ask Ngozi']);
});
