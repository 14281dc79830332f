import '@app/data/storage/storage.service';
import { angular, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { People, PeopleVisibility, type PersonRecord } from '@app/data/people/people.models';
import '@app/features/account/login/login.routes';
import '@app/features/directory/people/people.routes';
import '@app/shared/frame/notifications-banner/notifications-banner.component';
import { eventLayer } from '@app/testing/event-layer';
import {
  app,
  meeting,
  meetingPlace,
  meetingRevision,
  peopleVisibility,
  person,
} from '@demo/records';
import type { MeetingsComponent } from './meetings.component';
import {
  $txMeetings,
  $txMeetingsLocations,
  $txMeetingsRevisions,
  type MeetingPlaceRecord,
  type MeetingRecord,
  type MeetingRevisionRecord,
} from './meetings.models';
import { announcePendingMeetings } from './pending-notice';
import type { MeetingsScheduleComponent } from './schedule/meetings-schedule.component';
import type { SchedulePeopleComponent } from './schedule/schedule-people.component';
import { timesOfDay } from './schedule/day-times';
import './screens';

const ANN = 5;
const BEN = 9;
const NOW = Date.parse('2027-05-05T12:00:00Z');

interface Given {
  /** The signed-in attendee; ann when left out. */
  me?: number;
  meetings?: MeetingRecord[];
  revisions?: MeetingRevisionRecord[];
  places?: MeetingPlaceRecord[];
  people?: PersonRecord[];
  answers?: Record<string, unknown>;
  state?: string;
  params?: Record<string, unknown>;
}

type Hook = (transition: object) => void;
const hooks = new Set<Hook>();
const onSuccess = (_: object, hook: Hook) => {
  hooks.add(hook);
  return () => hooks.delete(hook);
};
const openScreen = () => hooks.forEach((hook) => hook({ entering: () => ['state'] }));

function page({
  me = ANN,
  meetings = [],
  revisions = [],
  places = [],
  people = [person({ id: ANN }), person({ id: BEN, first_name: 'Ben', last_name: 'Osei' })],
  answers = {},
  state = 'app.meetings.manage',
  params = {},
}: Given = {}) {
  const event = app({ timezone: 'Europe/Helsinki' });
  const lists = { '': meetings, 'revisions/': revisions, 'locations/': places };
  const loaded = Object.entries(lists).map(([path, list]) => [`apps/demo/meetings/${path}`, list]);
  const $state = { current: { name: state }, params };
  const go = vi.fn((name: string, given = {}) => {
    Object.assign($state, { current: { name }, params: given });
  });
  const tell = vi.fn();
  const toasts: string[] = [];
  let user: number | undefined = me;
  const layer = eventLayer({
    // The very object: tests change it.
    answers: Object.assign(answers, { ...Object.fromEntries(loaded), ...answers }),
    fakes: {
      $state: Object.assign($state, { go, href: () => '/demo/x/0' }) as never,
      $transitions: { onStart: () => () => undefined, onSuccess } as never,
      $txDialog: { ask: () => ({ result: Promise.resolve(true) }) } as never,
      $txFailures: { tell },
      $txToast: { success: async (text: string) => void toasts.push(text) },
    },
    frame: { getApp: () => event },
    me: () => (user ? person({ id: user }) : undefined),
    params,
  });
  const cached = layer.run(() => ({
    meetings: inject($txMeetings).cache,
    revisions: inject($txMeetingsRevisions).cache,
    places: inject($txMeetingsLocations).cache,
  }));
  layer.run(() => {
    inject(App).cache.push(event);
    inject(People).cache.push(people);
    inject(PeopleVisibility).cache.push(peopleVisibility());
  });
  cached.meetings.push(meetings);
  cached.revisions.push(revisions);
  cached.places.push(places);
  const { element, host, scope, texts } = layer.render(
    '<tx-app><tx-meetings></tx-meetings></tx-app>',
  );
  /** Puts a screen where the router would. */
  const open = (name: string, attributes = '') => {
    const place = [...host.querySelectorAll('ui-view')].at(-1)!;
    place.innerHTML = `<${name} ${attributes}></${name}>`;
    layer.get('$compile')(place.firstElementChild!)(scope);
    layer.check();
    return place.firstElementChild as HTMLElement;
  };
  return {
    ...layer,
    cached,
    go,
    host,
    open,
    scope,
    tell,
    texts,
    toasts,
    root: element.find('tx-meetings').controller('txMeetings') as MeetingsComponent,
    signIn: (id?: number) => (user = id),
    wizard: (): MeetingsScheduleComponent => {
      open('tx-meetings-schedule');
      return element.find('tx-meetings-schedule').controller('txMeetingsSchedule');
    },
  };
}

const revision = meetingRevision;
const byBen = { created_by: BEN, participants: [BEN, ANN] };

/** One meeting of each kind: who is in it, who has accepted, what is asked for. */
const meetings = [
  meeting({ id: 1, title: 'Asked by Ben', selected_revision: 1, ...byBen }),
  meeting({ id: 2, title: 'Asked by Ann', selected_revision: 2 }),
  meeting({ id: 3, title: 'Ben would change it', selected_revision: 3 }),
  meeting({ id: 4, title: 'Agreed', selected_revision: 4 }),
  meeting({ id: 5, title: 'Off', selected_revision: 5, cancelled: true }),
  meeting({ id: 6, title: 'Others agreed', selected_revision: 6, created_by: BEN }),
  meeting({ id: 7, title: 'Others off', selected_revision: 6, cancelled: true }),
  meeting({ id: 8, title: 'Accepted by Ann', selected_revision: 8, ...byBen }),
];
const revisions = [
  revision({ id: 1, meeting_proposal: 1, accepted_by: [BEN], proposed_by: BEN }),
  revision({ id: 2, meeting_proposal: 2 }),
  revision({ id: 3, meeting_proposal: 3 }),
  revision({ id: 4, meeting_proposal: 4, accepted_by: [ANN, BEN] }),
  revision({ id: 5, meeting_proposal: 5 }),
  revision({ id: 6, meeting_proposal: 6, participants: [BEN, 7], accepted_by: [BEN, 7] }),
  revision({ id: 8, meeting_proposal: 8, participants: [BEN, ANN, 7], accepted_by: [BEN, ANN] }),
  revision({
    id: 31,
    meeting_proposal: 3,
    accepted_by: [BEN],
    proposed_by: BEN,
    message: 'Later?',
  }),
  revision({ id: 32, meeting_proposal: 3, proposed_by: ANN }),
];

describe('times to meet', () => {
  const minutes = (...times: number[]) => times.map((time) => new Date(NOW + time * 60_000));

  it.each([
    ['of 25 minutes in an hour', 60, 25, [0, 25, 50]],
    ['in no time', 0, 25, []],
    ['of no length', 60, 0, []],
  ])('are those %s', (_which, length, duration, starts) => {
    const [start, end] = minutes(0, length) as [Date, Date];
    const slots = page().get('$txMeetingsService').getAvailableTimes(start, end, duration, 2);
    expect(slots).toEqual(
      starts.map((at) => {
        const [start, end] = minutes(at, at + duration);
        return { start, end, duration, capacity: 2 };
      }),
    );
  });

  it.each([
    ['ends before it starts', 10, 0, 5],
    ['has a negative duration', 0, 10, -5],
  ])('are refused for a window that %s', (_what, from, to, duration) => {
    const [start, end] = minutes(from, to) as [Date, Date];
    const slots = page().get('$txMeetingsService');
    expect(() => slots.getAvailableTimes(start, end, duration, 1)).toThrow('Start is before end!');
  });

  it('can be had when they are to come and nobody has a meeting that starts then', () => {
    const { cached, get } = page({
      places: [
        meetingPlace({
          location: null,
          custom_location: '101',
          available_times: [
            {
              start: '2027-05-05T11:30:00Z',
              end: '2027-05-05T13:30:00Z',
              duration: 30,
              capacity: 1,
            },
            {
              start: '2027-05-06T09:00:00Z',
              end: '2027-05-06T10:00:00Z',
              duration: 30,
              capacity: 1,
            },
          ],
        }),
      ],
    });
    const [place] = timesOfDay({
      places: cached.places.query(),
      occupied: ['12:30', '13:10', '13:00'].map((time) => ({ start: `2027-05-05T${time}:00Z` })),
      own: new Date('2027-05-05T13:00:00Z'),
      now: NOW,
      isOnDay: (time) => time.toISOString().startsWith('2027-05-05'),
      getSlots: (windows) => get('$txMeetingsService').getTimeSlots(windows),
    });
    // 11:30 and 12:00 have begun, 12:30 is taken; the meeting that shall be changed is at 13:00.
    expect(place!.times.map(({ available }) => available)).toEqual([false, false, false, true]);
    expect([place!.location, place!.first_time!.toISOString()]).toEqual([
      '101',
      '2027-05-05T11:30:00.000Z',
    ]);
  });
});

describe('the notice of pending meetings', () => {
  const TOLD = 'meetings_notification';
  const told = () => JSON.parse(localStorage.getItem(TOLD) ?? 'null');

  function notice(given: Given = {}) {
    const layer = page({ meetings, revisions, ...given });
    layer.run(announcePendingMeetings);
    layer.check();
    const banner = layer.get('$txNotificationsBanner');
    return { ...layer, banner, shown: () => banner.messages.size };
  }

  beforeEach(() => localStorage.clear());

  it('comes once for each meeting', () => {
    const { banner, cached, check, get, shown } = notice();
    expect(shown()).toBe(1);
    cached.meetings.push(meeting({ id: 11, selected_revision: 1 }));
    check();
    expect(shown()).toBe(1);
    get('$txTokenStorage').put(TOLD, [70]);
    banner.dismissAll();
    check();
    expect([shown(), told()]).toEqual([0, [70, 1, 11]]);
    cached.meetings.push(meeting({ id: 12, selected_revision: 1 }));
    check();
    expect(shown()).toBe(1);
  });

  it('goes with whoever signs out, who has not seen it then', () => {
    const { banner, check, shown, signIn } = notice();
    const others = vi.fn();
    banner.show('of another feature', others, others);
    signIn(undefined);
    check();
    expect([shown(), told()]).toEqual([1, null]);
    expect(others).not.toHaveBeenCalled();
  });

  it('is done with once the list of meetings is open', () => {
    const { open, shown } = notice();
    open('tx-meetings-manage');
    expect([shown(), told()]).toEqual([0, [1]]);
  });

  it('waits for the next screen where one stands already', () => {
    vi.useFakeTimers();
    const { check, get, render } = page();
    const { host } = render('<tx-notifications-banner></tx-notifications-banner>');
    vi.advanceTimersByTime(100);
    get('$txNotificationsBanner').show('a meeting', vi.fn(), vi.fn());
    check();
    expect(host.textContent.trim()).toBe('');
    openScreen();
    check();
    expect(host.textContent).toContain('pending');
    vi.useRealTimers();
  });

  it('leads to what came first, and takes all others along', () => {
    const { get, render } = page();
    const calls: string[] = [];
    const add = (name: string) =>
      get('$txNotificationsBanner').show(
        name,
        () => calls.push(`open ${name}`),
        () => calls.push(`dismiss ${name}`),
      );
    const ids = [add('first'), add('second')];
    const { host } = render('<tx-notifications-banner></tx-notifications-banner>');
    expect(host.textContent).toContain('You have pending meeting requests');
    host.querySelector('button')!.click();
    expect(calls).toEqual(['open first', 'dismiss first', 'dismiss second']);
    expect(ids.map((id) => get('$txNotificationsBanner').isDismissed(id))).toEqual([true, true]);
  });
});

describe('the list of meetings', () => {
  it("sorts the attendee's own by what is to be done", async () => {
    const { check, host, open, settle, texts } = page({ meetings, revisions });
    open('tx-meetings-manage');
    await settle();
    expect(texts('[role=tab]')).toEqual(['PENDING (4)', 'CONFIRMED (1)', 'CANCELLED (1)']);
    expect(texts('h2, h3')).toEqual([
      'Awaiting Your Response',
      'Asked by Ben',
      'Ben would change it',
      'Invitee Response Required',
      'Asked by Ann',
      'Accepted by Ann',
    ]);
    expect(texts('.requested')).toEqual(['1 requested change']);
    const titles = [1, 2].map((tab) => {
      host.querySelectorAll<HTMLElement>('[role=tab]')[tab]!.click();
      check();
      return texts('h3');
    });
    expect(titles).toEqual([['Agreed'], ['Off']]);
  });
});

describe('a meeting', () => {
  it.each([
    ['its invitee', 1, ANN, ['DECLINE', 'ACCEPT', 'MY MEETINGS', 'REQUEST CHANGES']],
    ['its creator', 1, BEN, ['CANCEL', 'MY MEETINGS', 'CHANGE DETAILS']],
    [
      'its creator, with a change to review',
      3,
      ANN,
      ['CANCEL', 'VIEW', 'MY MEETINGS', 'CHANGE DETAILS'],
    ],
    ['who has asked for a change', 3, BEN, ['DECLINE', 'ACCEPT', 'MY MEETINGS', 'REQUEST CHANGES']],
    ['who has accepted', 4, BEN, ['DECLINE', 'MY MEETINGS']],
    ['all when it is off', 5, ANN, ['MY MEETINGS']],
    ['nobody else', 6, ANN, ['Take me home']],
  ])('offers to %s what they can do', async (_who, id, me, expected) => {
    const answers = { 'apps/demo/meetings/6/': 403 };
    const { open, settle, texts } = page({ me, meetings, revisions, answers });
    open('tx-meetings-manage-detail', `meeting-id="'${id}'"`);
    await settle();
    expect(texts('.tx-button')).toEqual(expected);
  });

  it('has no more changes to review once all have accepted it as it is', async () => {
    const { cached, check, open, settle, texts } = page({ meetings, revisions });
    open('tx-meetings-manage-detail', `meeting-id="'3'"`);
    await settle();
    expect(texts('.tx-card > p')).toContain('1 requested change');
    cached.revisions.push({ ...cached.revisions.single(3)!, accepted_by: [ANN, BEN] });
    check();
    expect(texts('.tx-card > p').join()).not.toContain('requested change');
  });

  it('stays as it was when the server refuses a change', async () => {
    const { cached, root, sent, tell } = page({ meetings, revisions });
    await root.setSelectedRevision({ ...meetings[2]!, selected_revision: 31 });
    expect(cached.meetings.single(3)!.selected_revision).toBe(3);
    expect(tell).toHaveBeenCalledOnce();
    expect(sent.filter((request) => request.startsWith('POST'))).toEqual([]);
  });

  const cancelled = { cancelled: true };
  const accepted = { accepted_by: [BEN, ANN] };
  const changed = { ...meetings[2]!, selected_revision: 31 };

  it.each<
    [string, Partial<MeetingRecord>, number, object, (root: MeetingsComponent) => Promise<void>]
  >([
    ['accepted', meetings[0]!, 1, accepted, (root) => root.acceptMeeting(root.getMeeting(1)!)],
    ['declined', { id: 1, ...cancelled }, 0, {}, (root) => root.declineMeeting({ id: 1 })],
    ['cancelled', { id: 2, ...cancelled }, 0, {}, (root) => root.cancelMeeting(2)],
    ['changed', changed, 31, accepted, (root) => root.setSelectedRevision(changed)],
  ])('counts as %s where the server has it, though the answer was lost', async (...given) => {
    const [, fields, revisionId, more, decide] = given;
    const answers: Record<string, unknown> = {};
    const { root, settle, tell, toasts } = page({ meetings, revisions, answers });
    await settle();
    await decide(root);
    expect([tell.mock.calls.length, toasts]).toEqual([1, []]);
    const patch = <T extends { id: number }>(list: T[], change: object, id?: number) =>
      list.map((one) => (one.id === id ? { ...one, ...change } : one));
    answers['apps/demo/meetings/'] = patch(meetings, fields, fields.id);
    answers['apps/demo/meetings/revisions/'] = patch(revisions, more, revisionId);
    await decide(root);
    expect([tell.mock.calls.length, toasts.length]).toEqual([1, fields.cancelled ? 1 : 0]);
  });

  it('takes a requested change over with those who take part in it, and is accepted', async () => {
    const path = 'apps/demo/meetings/3/';
    const changed = { ...meetings[2], selected_revision: 31 };
    const accepted = { ...revisions[7], accepted_by: [BEN, ANN] };
    const { bodyOf, cached, root, toasts } = page({
      meetings,
      revisions: [...revisions.slice(0, 7), { ...revisions[7]!, participants: [ANN, 7] }],
      answers: { [path]: changed, [`${path}accept/`]: accepted },
    });
    // Two quick taps.
    await Promise.all(
      [1, 2].map(() => root.setSelectedRevision({ ...changed, confirmed: false } as never)),
    );
    expect(bodyOf(path)).toEqual({ ...changed, participants: [ANN, 7] });
    expect(cached.revisions.single(31)!.accepted_by).toEqual([BEN, ANN]);
    expect(toasts).toEqual(['Meeting Saved']);
  });

  it('shows of a requested change what is another', () => {
    const at = (start: string, end: string) => ({
      start: `2027-05-05T${start}Z`,
      end: `2027-05-05T${end}Z`,
    });
    const selected = revision({ id: 1, ...at('13:00', '13:30') });
    const { cached, render } = page({
      meetings,
      revisions: [
        selected,
        revision({ id: 41, ...at('13:00', '13:30'), message: 'Bring a map' }),
        revision({ id: 42, ...at('13:00', '14:00') }),
        revision({ id: 43, ...at('12:30', '13:30') }),
      ],
    });
    const [selected_revision, ...asked] = cached.revisions.query();
    const changes = { revisions: asked, selected_meeting: meetings[0], selected_revision };
    const { host } = render('<tx-meetings-revisions changes="changes"></tx-meetings-revisions>', {
      changes,
    });
    const rows = [...host.querySelectorAll('.change')].map((change) =>
      [...change.querySelectorAll('.row')].map(({ textContent }) =>
        textContent!.replace(/\s+/g, ' ').trim(),
      ),
    );
    // In Helsinki.
    expect(rows).toEqual([['Bring a map'], [], ['Wednesday 5th May 15:30-16:30']]);
  });
});

describe('scheduling', () => {
  const replaced = { location: 'replace' };
  const CREATE = 'apps/demo/meetings/create/';
  const CHANGE = 'apps/demo/meetings/revisions/';
  const slot = { start: new Date(NOW), end: new Date(NOW + 1_800_000), duration: 30, capacity: 1 };
  const state = (step: string) => `app.meetings.schedule.${step}`;

  it('keeps all that was entered until the server has it, and sends it once', async () => {
    const answers: Record<string, unknown> = { [CREATE]: 500 };
    const { bodyOf, cached, go, sent, settle, signIn, tell, wizard } = page({
      answers,
      params: { personId: '9' },
      state: state('summary'),
    });
    signIn(undefined);
    const draft = wizard();
    draft.date = '2027-05-05';
    draft.title = 'Chestnuts';
    draft.chooseSlot(3, slot);
    go.mockClear();
    await draft.submit();
    expect(sent).not.toContain(`POST ${CREATE}`);
    signIn(ANN);
    await settle();
    await draft.submit();
    expect([tell.mock.calls.length, go.mock.calls.length, draft.submitting]).toEqual([1, 0, false]);

    answers[CREATE] = meeting({ id: 90, selected_revision: 91 });
    await Promise.all([draft.submit(), draft.submit()]);
    expect(sent.filter((request) => request === `POST ${CREATE}`)).toHaveLength(2);
    expect(bodyOf(CREATE)).toEqual({
      app: 'demo',
      title: 'Chestnuts',
      participants: [ANN, BEN],
      location: 3,
      start: '2027-05-05T12:00:00.000Z',
      end: '2027-05-05T12:30:00.000Z',
    });
    expect(cached.meetings.single(90)).toBeDefined();
    expect(go).toHaveBeenCalledExactlyOnceWith('app.meetings.manage', {}, replaced);
  });

  it.each([409, meeting({ id: 90 })])('leads nobody who has gone elsewhere: %j', async (answer) => {
    const { go, scope, settle, wizard } = page({
      answers: { [CREATE]: answer },
      params: { personId: '9' },
      state: state('summary'),
    });
    const draft = wizard();
    draft.chooseSlot(3, slot);
    go.mockClear();
    const sending = draft.submit();
    scope.$destroy();
    await sending;
    await settle();
    expect(go).not.toHaveBeenCalled();
  });

  it('lets choose another time when somebody else was faster', async () => {
    const { go, settle, tell, wizard } = page({
      answers: { [CREATE]: 409 },
      params: { personId: '9' },
      state: state('summary'),
    });
    const draft = wizard();
    draft.chooseSlot(3, slot);
    await draft.submit();
    await settle();
    expect(tell).toHaveBeenCalledOnce();
    expect([go.mock.lastCall![0], draft.meeting!.start]).toEqual([state('location'), undefined]);
  });

  it('keeps the time of a meeting that is changed only on its own day, with the same people', () => {
    const { wizard } = page({ meetings, revisions, params: { revisionId: '1' } });
    const draft = wizard();
    const day = '2027-05-05';
    draft.chooseDate(day);
    expect(draft.meeting!.start).toBeDefined();
    draft.chooseDate('2027-05-06');
    expect(draft.checkButtonVisibility()).toMatchObject({ next: true, disabled: true });
    const [, invited] = draft.meeting!.participants;
    draft.chooseSlot(3, slot);
    draft.invite(invited!);
    expect(draft.meeting!.start).toBeDefined();
    draft.invite(99);
    expect(draft.meeting!.start).toBeUndefined();
  });

  it.each([
    ['asks for a change of a meeting by another', 1, 'Send Request', undefined],
    [
      'changes the own meeting at once',
      2,
      'Send changes',
      { selected_revision: 95, title: 'Trees', cancelled: true },
    ],
  ])('%s', async (_what, id, button, saved) => {
    const answer = revision({ id: 95, meeting_proposal: id });
    const path = `apps/demo/meetings/${id}/`;
    const answers: Record<string, unknown> = { [CHANGE]: answer };
    const { bodyOf, cached, go, settle, texts, wizard } = page({
      meetings,
      revisions,
      answers,
      params: { revisionId: `${id}` },
      state: state('summary'),
    });
    const draft = wizard();
    expect(texts('footer button')).toEqual(['Back', button]);
    draft.title = 'Trees';
    if (saved) {
      // Sent by half, it can be sent again.
      await draft.submit();
      expect(go).not.toHaveBeenCalled();
      answers[path] = meetings[id - 1];
    }
    // Cancelled on another device meanwhile.
    cached.meetings.push({ ...meetings[id - 1]!, cancelled: true });
    await draft.submit();
    await settle();
    expect(bodyOf(CHANGE)).toMatchObject({ meeting_proposal: id, proposed_by: ANN, app: 'demo' });
    expect(go).toHaveBeenLastCalledWith('app.meetings.detail', { meetingId: id }, replaced);
    if (saved) expect(bodyOf(path)).toMatchObject(saved);
    else expect(bodyOf(path)).toBeUndefined();
    expect(cached.revisions.single(95)).toBeDefined();
  });

  it.each([
    ['date', {}, 'people'],
    ['summary', { invitee: BEN }, 'date'],
    ['summary', { invitee: BEN, date: '2027-05-05' }, 'location'],
    ['location', { invitee: BEN, date: '2027-05-05' }, undefined],
  ])('leads from the %s step with %o to what is missing', (step, given, expected) => {
    const { go, host, open, wizard } = page({ state: state(step) });
    const draft = wizard();
    if ('invitee' in given) draft.invite(BEN);
    if ('date' in given) draft.date = given.date;
    open(`tx-meetings-schedule-${step}`);
    const calls = expected ? [[state(expected), {}, replaced]] : [];
    expect(go.mock.calls).toEqual(calls);
    // "Send" lies where "Next" did: the second of two quick taps is for neither.
    expect(host.querySelector('footer')!.closest('.tx-held')).not.toBeNull();
    // "Back" passes over what was there before the reload.
    const back = vi.spyOn(history, 'back').mockReturnValue();
    go(state(step));
    open(`tx-meetings-schedule-${step}`);
    expect([back.mock.calls.length, go.mock.calls.length]).toEqual([
      calls.length,
      calls.length + 1,
    ]);
    back.mockRestore();
  });

  it('leads to the list when there is no such meeting to change', async () => {
    const { go, settle, wizard } = page({
      meetings,
      revisions,
      params: { revisionId: '6' },
      state: state('people'),
    });
    wizard();
    await settle();
    await settle();
    expect(go).toHaveBeenCalledExactlyOnceWith('app.meetings.manage', {}, replaced);
  });

  it.each([
    ['', false, ['Ben Osei', "Zoë O'Connell"]],
    ['oconnell', false, ["Zoë O'Connell"]],
    ['trams!', false, ['Ben Osei']],
    ['nobody', true, ['Ben Osei']],
  ])('finds people to invite by "%s", the chosen one only: %s', (search, isSelectedOnly, names) => {
    const { check, open, wizard } = page({
      people: [
        person({ id: ANN }),
        person({ id: BEN, title: '', first_name: 'Ben', last_name: 'Osei', about: '<p>Trams</p>' }),
        person({ id: 10, title: '', first_name: 'Zoë', last_name: "O'Connell", about: '' }),
        person({ id: 11, meetings_can_be_invited: false }),
      ],
      state: state('people'),
    });
    wizard().invite(BEN);
    const step = angular
      .element(open('tx-meetings-schedule-people'))
      .controller('txMeetingsSchedulePeople') as SchedulePeopleComponent;
    Object.assign(step, { isSelectedOnly });
    step.list.text = search;
    check();
    expect(step.found().map((each) => each.getFullName())).toEqual(names);
  });

  it('offers the days with places in the time zone of the event, and takes the only one', () => {
    const window = (start: string) => ({
      start,
      end: '2027-05-06T20:00:00Z',
      duration: 30,
      capacity: 1,
    });
    const { go, open, wizard } = page({
      places: [meetingPlace({ available_times: [window('2027-05-04T23:30:00Z')] })],
      state: state('date'),
    });
    const draft = wizard();
    draft.invite(BEN);
    expect(open('tx-meetings-schedule-date').textContent).toContain('Wednesday, May 5th 2027');
    expect([draft.date, go.mock.lastCall![0]]).toEqual(['2027-05-05', state('location')]);
  });
});
