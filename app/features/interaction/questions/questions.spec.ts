import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { $txCustomFieldValue } from '@app/data/custom-fields/custom-fields.models';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { People } from '@app/data/people/people.models';
import { apiPath } from '@app/data/requests/addresses';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { nextBurst } from '@app/data/realtime/bursts';
import { OwnPersonService } from '@app/features/account/profile';
import { inject, PolyfillService } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { messagesFrom } from '@app/testing/messages';
import { board, person, qandaModule, question, vote } from '@demo/records';
import './questions-fetcher.service';
import { Qanda, QandaModule, QandaQuestion } from './questions.models';
import './questions.routes';
import './screens';

const BOARD = 'apps/demo/qanda/12/';
const VOTES = 'apps/demo/qanda-votes/';
const QUESTIONS = 'apps/demo/qanda-questions/';
const page = (offset: number, ordering = '-num_votes,-created') =>
  `${QUESTIONS}table/?qanda=12&ordering=${ordering}&offset=${offset}&limit=50`;

const me = person({ id: 5, first_name: 'Ann', last_name: 'Lee', company: 'Acme' });

function start(answers: Record<string, unknown>, { isVisitor = false, app = 'demo' } = {}) {
  const messages = new Subject<{ name: string; data: string }>();
  const tell = vi.fn();
  const layer = eventLayer({
    answers,
    fakes: {
      $$angularInjector: { get: (type: never) => TestBed.inject(type) },
      $txAnonToken: { getToken: () => 'visitor-1' },
      $txFailures: { tell },
      $txToast: { notify: vi.fn(), success: vi.fn() },
      $transitions: { onCreate: () => () => undefined },
    },
    frame: { getApp: () => ({ timezone: 'Europe/Athens' }) },
    me: () => (isVisitor ? undefined : me),
    params: { id: '31', qandaId: '12', appUrl: app },
  });
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      {
        provide: PolyfillService,
        useValue: { getByClass: (type: never) => layer.run(() => inject(type)) },
      },
      {
        provide: EnvironmentService,
        useValue: {
          url: (path: string, values: object) => `https://api.test/${apiPath(path, { ...values })}`,
        },
      },
      { provide: AblyMessagingService, useValue: messagesFrom(messages) },
    ],
  });
  const publish = (name: string, record: object) => {
    messages.next({ name, data: JSON.stringify(record) });
    layer.check();
  };
  return { ...layer, answers, publish, tell };
}

beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = () => undefined;
      disconnect = () => undefined;
    },
  );
});
afterEach(() => vi.unstubAllGlobals());

describe('a board', () => {
  async function open(
    settings: Parameters<typeof board>[0],
    questions: object[],
    options?: Parameters<typeof start>[1],
    more?: Record<string, unknown>,
  ) {
    const ordering = settings?.display_order === 'date' ? '-created' : undefined;
    const first = { next: null, results: questions };
    const votes = [vote({ id: 1, question: 3 })];
    const usual = { [BOARD]: board(settings), [VOTES]: votes, [page(0, ordering)]: first };
    const answers = { ...usual, ...more };
    const { app = 'demo' } = options ?? {};
    const ofApp = Object.entries(answers).map(([path, body]) => [path.replace('demo', app), body]);
    const all = start(Object.fromEntries(ofApp), options);
    all.run(() => inject(People)).cache.push(me);
    const { host, scope, texts } = all.render(
      '<tx-app><tx-qanda qanda-id="12"></tx-qanda></tx-app>',
    );
    document.body.replaceChildren(host);
    await all.settle();
    const listed = () => texts('li .words > p').join('');
    const button = (name: string) =>
      [...host.querySelectorAll('button')].find((each) => each.textContent!.trim() === name)!;
    const thumb = (text: string) =>
      host.querySelector<HTMLButtonElement>(`[aria-label="Like: ${text}"]`)!;
    const write = (text: string) => {
      const field = host.querySelector('textarea')!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
    };
    return { ...all, button, host, listed, scope, texts, thumb, write };
  }

  const others = { asked_by: 9 };
  const list = [
    question({ id: 1, text: 'a', ...others, num_votes: 2, created: '2027-05-05T10:00:00Z' }),
    question({ id: 2, text: 'b', ...others, num_votes: 7, pinned: false }),
    question({ id: 3, text: 'c', ...others, num_votes: 2, pinned: true, order: -1 }),
    question({ id: 4, text: 'd', num_votes: 1 }),
    question({ id: 5, text: 'e', is_visible: false }),
    question({ id: 6, text: 'f', ...others, is_visible: false }),
    question({ id: 7, text: 'g', ...others, archived: true }),
    question({ id: 8, text: 'h', ...others, answered: true }),
    question({ id: 9, text: 'i', asked_by: null, anonymous_id: 'visitor-1' }),
  ];
  const byOrganisers = (order_by: 'field' | 'custom') => ({
    question_ordering_settings: {
      order_by,
      fields: [{ field: 'text', direction: 'descending' as const }],
    },
  });
  const theirs = { app: 'lanternfallgatheringq862' };

  it.each([
    ['the most votes first', {}, undefined, 'bacdi'],
    ['the newest first', { display_order: 'date' as const }, undefined, 'abcdi'],
    ['pinned ones first, and the own one that waits', { is_moderated: true }, undefined, 'cbadie'],
    ['only the own ones', { display_on_mobile: false }, undefined, 'd'],
    ["only the visitor's own ones", { display_on_mobile: false }, { isVisitor: true }, 'i'],
    ["nothing by organisers' fields", byOrganisers('field'), undefined, 'bacdi'],
    ["one event's by its organisers' fields", byOrganisers('field'), theirs, 'idcba'],
    ["one event's by hand", byOrganisers('custom'), theirs, 'cabdi'],
  ])('lists %s', async (_what, settings, options, expected) => {
    const { listed } = await open(settings, list, options);
    expect(listed()).toBe(expected);
  });

  it('tells who asked what and when', async () => {
    const asked = [
      question({ id: 1, text: 'a', created: '2027-05-05T22:30:00Z', num_votes: 3 }),
      question({ id: 2, text: 'b', asked_by: null, is_visible: true }),
      question({ id: 3, text: 'c', asked_by: 99 }),
    ];
    const { texts } = await open({}, asked);
    expect(texts('li small')).toEqual([
      'Ann Lee Acme 06/05/27 - 01:30 AM',
      'Anonymous 05/05/27 - 12:30 PM',
      '05/05/27 - 12:30 PM',
    ]);
    const hidden = { display_names: false, display_company_name: false, display_date: false };
    const bare = await open({ ...hidden, display_vote_count: false, voting_enabled: false }, asked);
    expect(bare.texts('li')).toEqual(['a', 'b', 'c']);
  });

  it("adds the asker's company and country for one event's organisers", async () => {
    const { check, run, texts } = await open({}, [question({ id: 1 })], { app: 'welbury' });
    run(() => inject($txCustomFieldValue)).cache.push({
      uuid: 'a',
      object_id: '5',
      value: 'Norway',
    });
    check();
    expect(texts('li small')[0]).toContain('Acme - Acme, Norway');
  });

  it.each([
    [null, 0, true],
    [0, 0, false],
    [1, 0, true],
    [1, 1, false],
    [3, 1, true],
  ])(
    'with a limit of %j takes a question of who has asked %i: %j',
    async (limit, own, expected) => {
      const asked = [question({ id: 1, ...others }), question({ id: 2 })].slice(0, own + 1);
      const { texts } = await open({ questions_limit: limit }, asked);
      const isOpen = texts('tx-qanda-ask-question button').includes('Ask A Question');
      expect(isOpen).toBe(expected);
    },
  );

  it('asks for a login before it shows anything, where the organisers want one', async () => {
    const { button, texts } = await open({ login_required: true }, list, { isVisitor: true });
    expect([texts('li'), texts('tx-qanda-ask-question')]).toEqual([[], []]);
    expect(button('Log in')).toBeDefined();
  });

  it.each([
    [{}, false, 'Your name will appear next to the question.'],
    [{}, true, 'All questions are anonymous.'],
    [{ display_names: false }, false, 'All questions are anonymous.'],
  ])('of %j tells who asks (a visitor: %j) "%s"', async (settings, isVisitor, text) => {
    const { button, texts } = await open(settings, [], { isVisitor });
    button('Ask A Question').click();
    expect(texts('tx-qanda-ask-question .head p')).toEqual([text]);
  });

  it('keeps what was typed until it is saved, and lists it once', async () => {
    const { answers, bodyOf, button, host, listed, publish, settle, tell, write } = await open(
      {},
      [],
    );
    answers[page(0, '-created')] = { next: null, results: [] };
    button('Ask A Question').click();
    expect(button('Submit').disabled).toBe(true);
    write('   ');
    expect(button('Submit').disabled).toBe(true);
    write(' Why? ');
    button('Submit').click();
    button('Submit').click();
    await settle();
    expect(tell).toHaveBeenCalledOnce();
    expect(host.querySelector('textarea')!.value.trim()).toBe('Why?');
    expect(JSON.stringify(localStorage)).toContain('Why?');

    const saved = question({ id: 77, text: 'Why?' });
    answers[QUESTIONS] = saved;
    button('Submit').click();
    publish('qandaquestion.create', saved);
    await settle();
    expect(bodyOf(QUESTIONS)).toEqual({
      app: 'demo',
      qanda: 12,
      text: 'Why?',
      asked_by: 5,
      anonymous_id: null,
      is_visible: true,
    });
    expect([listed(), host.querySelector('textarea')]).toEqual(['Why?', null]);
    expect(JSON.stringify(localStorage)).not.toContain('Why?');
  });

  const top = [question({ id: 9, text: 'a', ...others, num_votes: 9 })];
  const stored = question({ id: 77, text: 'Why?' });

  it.each([
    ['at once, on a page that nobody has asked for', undefined],
    ['when the board opens again', top],
    ['when the board opens again with it', [...top, stored]],
  ])('finds a question whose answer was lost %s', async (_when, later) => {
    const newest = { [page(0, '-created')]: { next: null, results: [stored, ...top] } };
    let shown = await open({}, top, {}, later ? {} : newest);
    shown.button('Ask A Question').click();
    shown.write('Why?');
    shown.button('Submit').click();
    if (later) {
      await vi.waitFor(() => expect(shown.tell).toHaveBeenCalledOnce());
      shown = await open({}, later, {}, newest);
    }
    const { host, listed, settle, tell } = shown;
    await settle();
    expect([listed(), host.querySelector('dialog[open]')]).toEqual(['aWhy?', null]);
    expect([tell.mock.calls, JSON.stringify(localStorage)]).toEqual([
      [],
      expect.not.stringContaining('Why?'),
    ]);
  });

  it.each([
    ['is open again after a reload', false],
    ['waits behind its button after a way elsewhere', true],
  ])('keeps a question that was begun, which %s', async (_how, isLeft) => {
    const { button, check, scope, write } = await open({}, list);
    button('Ask A Question').click();
    write('Why?');
    if (isLeft) scope.$destroy();
    check();
    const { button: later, host } = await open({}, list);
    expect(!host.querySelector('dialog[open] textarea')).toBe(isLeft);
    if (isLeft) later('Ask A Question').click();
    expect(host.querySelector('textarea')!.value).toBe('Why?');
  });

  it('closes its form when a question arrives that went out from an earlier visit', async () => {
    let arrive!: (question: object) => void;
    const answer = new Promise<object>((resolve) => (arrive = resolve));
    const first = await open({}, [], {}, { [QUESTIONS]: answer });
    first.button('Ask A Question').click();
    first.write('Why?');
    first.button('Submit').click();
    first.scope.$destroy();
    const { host } = first.render('<tx-app><tx-qanda qanda-id="12"></tx-qanda></tx-app>');
    document.body.replaceChildren(host);
    await first.settle();
    host.querySelector<HTMLElement>('tx-qanda-ask-question button')!.click();
    await first.settle();
    expect(host.querySelector('dialog[open] textarea')).not.toBeNull();
    arrive(stored);
    await first.settle();
    expect(host.querySelector('dialog[open]')).toBeNull();
  });

  it('takes a question once it is known who asks', async () => {
    let tellWho!: (person: typeof me) => void;
    const known = new Promise<typeof me>((resolve) => (tellWho = resolve));
    const ready = vi.spyOn(OwnPersonService.prototype, 'ready').mockReturnValue(known as never);
    const { button, sent, settle, write } = await open({}, []);
    button('Ask A Question').click();
    write('Why?');
    button('Submit').click();
    await settle();
    expect(sent).not.toContain(`POST ${QUESTIONS}`);
    tellWho(me);
    await settle();
    expect(sent).toContain(`POST ${QUESTIONS}`);
    ready.mockRestore();
  });

  it('counts each vote once, whether its message or its answer comes first', async () => {
    const { answers, bodyOf, check, publish, sent, settle, tell, texts, thumb } = await open(
      {},
      list,
      { isVisitor: true },
    );
    const path = `${QUESTIONS}1/vote/`;
    const votes = () => texts('li strong').slice(0, 3);
    expect([thumb('i').disabled, votes()]).toEqual([true, ['7', '2', '2']]);
    const pressed = () => thumb('a').getAttribute('aria-pressed');
    thumb('a').click();
    check();
    expect([votes(), pressed()]).toEqual([['7', '3', '2'], 'true']);
    await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce());
    await settle();
    expect([votes(), pressed()]).toEqual([['7', '2', '2'], 'false']);

    const own = vote({ id: 9, question: 1, person: null, anonymous_id: 'visitor-1' });
    answers[path] = own;
    thumb('a').click();
    thumb('a').click();
    await settle();
    expect(bodyOf(path)).toEqual({ app: 'demo', question: 1, anonymous_id: 'visitor-1' });
    expect([votes(), pressed()]).toEqual([['7', '3', '2'], 'true']);
    publish('qandaquestionvote.create', own);
    thumb('a').click();
    expect(sent.filter((one) => one === `POST ${path}`)).toHaveLength(2);

    const other = { ...own, id: 10, question: 3 };
    answers[`${QUESTIONS}3/vote/`] = other;
    thumb('c').click();
    publish('qandaquestionvote.create', other);
    publish('qandaquestion.update', { ...list[2]!, num_votes: 3 });
    await settle();
    expect(votes()).toEqual(['7', '3', '3']);

    // The answer is lost, and the message comes a moment later.
    thumb('b').click();
    await settle();
    publish('qandaquestionvote.create', { ...own, id: 11, question: 2 });
    await nextBurst();
    await settle();
    expect(tell).toHaveBeenCalledOnce();
  });

  it('follows its questions, and no others; its rows keep their places for 3 s', async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    const { check, get, listed, publish, texts } = await open({}, [question({ id: 1, text: 'a' })]);
    publish('qandaquestion.create', question({ id: 2, text: 'b' }));
    publish('qandaquestion.update', question({ id: 3, text: 'c', num_votes: 1 }));
    publish('qandaquestion.create', question({ id: 4, text: 'd', qanda: 13 }));
    publish('qandaquestion.create', question({ id: 5, text: 'e', app: 'other' }));
    publish('qandaquestion.delete', question({ id: 1 }));
    expect(listed()).toBe('abc');
    vi.advanceTimersByTime(3000);
    check();
    expect(listed()).toBe('cab');
    // Answers that come late, for the board or event before.
    const before = question({ id: 1, app: 'other' });
    get('qandaService').onSubmitQuestion(question({ id: 6, text: 'f', qanda: 13 }));
    get('qandaService').onQuestionVote(before, { ...vote(), app: 'other' });
    check();
    expect([listed(), texts('li strong')]).toEqual(['cab', ['1', '0', '0']]);
    publish('qandaquestion.update', question({ id: 1, answered: true }));
    expect(listed()).toBe('cb');
  });

  it.each([BOARD, VOTES, page(0)])('says that %s failed, and tries again', async (path) => {
    const answers = { [BOARD]: board(), [VOTES]: [], [page(0)]: { next: null, results: list } };
    const { settle, ...all } = start({ ...answers, [path]: 500 });
    const { host: screen } = all.render('<tx-app><tx-qanda qanda-id="12"></tx-qanda></tx-app>');
    await settle();
    const retry = screen.querySelector<HTMLButtonElement>('[role=alert] button')!;
    all.answers[path] = answers[path];
    retry.click();
    await settle();
    expect(screen.querySelectorAll('li').length).toBeGreaterThan(0);
    expect(screen.querySelector('[role=alert]')).toBeNull();
  });
});

describe('a module of boards', () => {
  it.each([
    ['all' as const, null, undefined, 'Budget,Keynote,agenda'],
    ['unlinked' as const, null, 'KEY', 'Keynote'],
    ['specific' as const, null, undefined, 'agenda,Budget'],
    [
      'all' as const,
      { order_by: 'field' as const, fields: [] },
      undefined,
      'Budget,Keynote,agenda',
    ],
  ])(
    'lists %s of them, ordered by %j, found by %j',
    async (display, qanda_ordering, text, names) => {
      const { check, render, run } = start({});
      const boards = run(() => inject(Qanda)).cache;
      run(() => inject(QandaModule)).cache.push(
        qandaModule({ display, qandas: [9, 99, 4], qanda_ordering }),
      );
      const { host, texts } = render('<tx-app><tx-qanda-module></tx-qanda-module></tx-app>');
      // The boards may come after the settings.
      boards.push([
        board({ id: 9, name: 'agenda' }),
        board({ id: 4, name: 'Budget' }),
        board({ id: 5, name: 'Keynote' }),
      ]);
      check();
      if (text) {
        const search = host.querySelector('input')!;
        search.value = text;
        search.dispatchEvent(new Event('input'));
      }
      await vi.waitFor(() => {
        expect(texts('strong').join()).toBe(names);
      });
    },
  );
});

it("a moderator's mark sends nothing else", async () => {
  const { bodyOf, run, settle } = start({});
  const Question = run(() => inject(QandaQuestion));
  const record = question({ id: 7, pinned: true });
  Question.togglePinned({}, record).$promise.catch(() => undefined);
  await settle();
  expect(bodyOf(`${QUESTIONS}7/`)).toEqual({ pinned: false });
});
