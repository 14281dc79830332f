import {
  action,
  choicePoll,
  intermission,
  observer,
  orderedBy,
  orderedByHand,
  poll,
  pollChoice,
  pollGroup,
  pollResponse,
  ratingPoll,
  surveyModule,
  textPoll,
} from '@demo/records';
import { inject } from '@app/kit';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import './screens';
import { Poll, PollChoice, PollResponse } from './surveys.models';
import { later } from '@app/testing/network';
import { ANSWERS, LIST, surveysLayer } from '@app/testing/surveys';

const SURVEY = `<tx-poll-group poll-group-id="9" object-id="object" content-type="type"
  on-exit="exit()"></tx-poll-group>`;

const words = (element: Element | null | undefined) =>
  element?.textContent?.replace(/\s+/g, ' ').trim();

describe('the records of surveys', () => {
  it('send an answer with what names it, or nothing at all', async () => {
    const { bodyOf, run, sent, settle } = surveysLayer({
      answers: { [ANSWERS]: pollResponse({ id: 9 }) },
    });
    const Response = run(() => inject(PollResponse));
    const answer = { app: 'demo', poll: 7, response_type: 'asd', response: 0, object_id: null };
    for (const missing of [{ app: '' }, { poll: 0 }, { response_type: '' }]) {
      expect(() => Response.submitSimpleResponse({ ...answer, ...missing })).toThrow(
        'Missing data!',
      );
    }
    expect(sent).toEqual([]);
    const saved = Response.submitSimpleResponse(answer);
    await settle();
    expect((await saved).created).toBeInstanceOf(Date);
    expect(bodyOf(ANSWERS)).toEqual({
      poll: 7,
      response_type: 'asd',
      response: 0,
      object_id: null,
    });
    // A message may tell of it, or none.
    expect(Response.cache.query()).toMatchObject([await saved]);
    expect(() => new Response().$save()).toThrow('Explicit poll creation is not allowed!');
  });

  it('find the detail of a poll by its type', () => {
    const { run } = surveysLayer({ records: { choicepoll: choicePoll({ id: 71, poll: 7 }) } });
    const OnePoll = run(() => inject(Poll));
    const detail = (given: object) => new OnePoll(poll(given)).getDetailFromCache();
    expect(detail({ id: 7 })).toMatchObject({ id: 71 });
    expect(detail({ id: 8 })).toBeUndefined();
    expect(() => detail({ poll_type: 'film' })).toThrow('Cannot match poll detail');
  });

  it("leave a visitor's own answers alone when lists are read again", async () => {
    const own = pollResponse({ person: null, anonymous_id: 'visitor-1' });
    const { get, run, sent } = surveysLayer({ records: { pollresponse: own }, isVisitor: true });
    await get('$txPollService').fetchPollResponses('demo');
    expect(run(() => inject(PollResponse)).cache.query()).toHaveLength(1);
    expect(sent).toEqual([]);
  });

  it('are all here of whom they were read for, not of the next one to sign in', async () => {
    const { get } = surveysLayer({ answers: { [LIST]: [] } });
    const polls = get('$txPollService');
    await polls.fetchPollResponses('demo');
    expect(polls.hasPollResponses('demo')).toBe(true);
    get('$txAuthToken').getUsername = () => 'ben';
    expect(polls.hasPollResponses('demo')).toBe(false);
  });
});

describe('a module of surveys', () => {
  const records = {
    pollgroup: [
      pollGroup({ id: 4, title: 'b (live)', livepollgroup: 3 }),
      pollGroup({ id: 9, title: 'C', login_required: true }),
      pollGroup({ id: 10, title: 'a' }),
    ],
    poll: [
      poll({ id: 1, pollgroup: 9 }),
      poll({ id: 2, pollgroup: 9 }),
      poll({ id: 3, pollgroup: 10 }),
    ],
    pollresponse: [
      pollResponse({ id: 1, poll: 1 }),
      pollResponse({ id: 2, poll: 1 }),
      pollResponse({ id: 3, poll: 3, person: 9 }),
      pollResponse({ id: 4, poll: 3, person: null, anonymous_id: 'visitor-1' }),
    ],
  };
  const open = (settings: Parameters<typeof surveyModule>[0], isVisitor = false) => {
    const layer = surveysLayer({
      records: { ...records, surveymodule: surveyModule(settings) },
      isVisitor,
    });
    const { host } = layer.render('<tx-app><tx-survey-module></tx-survey-module></tx-app>');
    const rows = () => [...host.querySelectorAll<HTMLElement>('.tx-row')];
    return { ...layer, host, rows };
  };
  const chosen = { survey_display: 'specific' as const, pollgroups: [9, 99, 4] };

  it.each([
    ['all, by title', { pollgroup_ordering: orderedBy('title') }, false, ['a 0/1', 'C 1/2']],
    ['all, for a visitor', { pollgroup_ordering: orderedByHand() }, true, ['C 0/2', 'a 1/1']],
    [
      'those chosen',
      { ...chosen, pollgroup_ordering: orderedByHand() },
      false,
      ['C 1/2', 'b (live) 0/0'],
    ],
  ])('lists %s', (_what, settings, isVisitor, expected) => {
    const { rows } = open(settings, isVisitor);
    expect(rows().map(words)).toEqual(expected);
    const complete = rows().map((row) => row.classList.contains('is-complete'));
    expect(complete).toEqual(expected.map((text) => /(.)\/\1/.test(text)));
  });

  it('finds a text as it was typed', async () => {
    const { host, rows } = open(chosen);
    const search = host.querySelector('input')!;
    search.value = '(LIVE';
    search.dispatchEvent(new Event('input'));
    await vi.waitFor(() => expect(rows()).toHaveLength(1));
  });

  it('has a visitor sign in first where that is wanted', () => {
    const { go, rows, run } = open({ pollgroup_ordering: orderedByHand() }, true);
    const menu = vi.spyOn(
      run(() => inject(SidebarRightService)),
      'open',
    );
    rows()[0]!.click();
    expect([menu.mock.calls.length, go.mock.calls]).toEqual([1, []]);
    rows()[1]!.click();
    expect(go).toHaveBeenCalledExactlyOnceWith('app.module-survey-poll', { pollGroupId: 10 });
  });

  it('lists those that somebody has answered, and sends the answers by mail', async () => {
    const path = 'apps/demo/users/ann/email-survey-responses/';
    const { answers, host, ...layer } = (() => {
      const all = surveysLayer({ records, answers: {} });
      const { host } = all.render('<tx-app><tx-survey-personal></tx-survey-personal></tx-app>');
      return { ...all, host };
    })();
    expect([...host.querySelectorAll('.tx-row')].map(words)).toEqual(['C 1/2']);
    const button = [...host.querySelectorAll('button')].at(-1)!;
    button.click();
    expect(button.disabled).toBe(true);
    await layer.settle();
    expect([button.disabled, layer.tell.mock.calls.length]).toEqual([false, 1]);
    answers[path] = {};
    button.click();
    await layer.settle();
    expect(layer.success).toHaveBeenCalledExactlyOnceWith('Surveys have been sent');

    const visitor = surveysLayer({ records, isVisitor: true });
    const { host: none } = visitor.render(
      '<tx-app><tx-survey-personal></tx-survey-personal></tx-app>',
    );
    expect(none.querySelectorAll('button')).toHaveLength(0);
  });
});

describe('a survey', () => {
  const records = {
    pollgroup: pollGroup({ id: 9, completion_message: '<b>Thanks</b>' }),
    poll: [
      poll({ id: 1, order: 1 }),
      poll({ id: 2, order: 3, poll_type: 'text', required: false }),
      poll({ id: 3, order: 4, poll_type: 'rating' }),
    ],
    pollintermission: intermission({ id: 1, order: 1, title: '<p>Break</p>' }),
    choicepoll: choicePoll({ id: 71, poll: 1, min_choices: 2, max_choices: 3 }),
    textpoll: textPoll({ poll: 2, max_length: 5 }),
    ratingpoll: ratingPoll({ poll: 3, min_value: 0, max_value: 4 }),
    pollchoice: ['d', 'c', 'b', 'a'].map((text, index) =>
      pollChoice({ id: index + 1, poll: 71, order: 4 - index, text }),
    ),
  };

  function open(more: object = {}, options: Parameters<typeof surveysLayer>[0] = {}) {
    const all = surveysLayer({
      records: { ...records, ...more },
      answers: { [ANSWERS]: pollResponse() },
      ...options,
    });
    const exit = vi.fn();
    const { host, scope } = all.render(SURVEY, { object: 11, type: 'session', exit });
    document.body.replaceChildren(host);
    const button = (name: string) =>
      [...host.querySelectorAll('button')].find((each) => words(each) === name)!;
    const title = () => words(host.querySelector('h2') ?? host.querySelector('.message'));
    const choose = (...texts: string[]) => {
      for (const label of host.querySelectorAll<HTMLElement>('.tx-poll-option')) {
        if (texts.includes(words(label)!)) label.querySelector('input')!.click();
      }
    };
    const type = (text: string) => {
      const field = host.querySelector('textarea')!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
    };
    const posts = () => all.sent.filter((path) => path.startsWith('POST')).length;
    const send = async () => {
      button('Submit').click();
      await all.settle();
    };
    return { ...all, button, choose, exit, host, posts, scope, send, title, type };
  }

  it('leads through its questions and pages, in their order, to its end', async () => {
    const { bodyOf, button, choose, exit, forget, go, host, posts, scope, send, settle, type } =
      open();
    const at = () => words(host.querySelector('tx-poll-group-header'));
    expect([...host.querySelectorAll('.tx-poll-option')].map(words).join('')).toBe('abcd');
    expect(host.textContent).toContain('You must select between 2 and 3 answers');
    expect([at(), button('Continue')]).toEqual(['1 of 4', undefined]);
    button('Back').click();
    expect(exit).toHaveBeenCalledOnce();
    choose('a');
    expect(button('Submit').disabled).toBe(true);
    choose('c');
    choose('b');
    expect(host.querySelectorAll('.tx-poll-option :disabled')).toHaveLength(1);
    choose('a');
    await send();
    expect(bodyOf(ANSWERS)).toEqual({
      anonymous_id: null,
      response_type: 'asd',
      response: [3, 2],
      poll: 1,
      object_id: 11,
      content_type: 'session',
    });

    expect([at(), words(host.querySelector('.message'))]).toEqual(['2 of 4', 'Break']);
    button('Continue').click();
    // Too long counts as no answer, and is still there afterwards.
    type('much too long');
    expect(host.textContent).toContain('Your answer is too long.');
    button('Continue').click();
    expect([at(), posts()]).toEqual(['4 of 4', 1]);
    button('Back').click();
    const field = host.querySelector('textarea')!;
    field.focus();
    // The focus also comes back with the page: the next letter must not replace it all.
    expect([field.value, field.selectionStart]).toEqual(['much too long', field.selectionEnd]);
    type('short');
    button('Continue').click();
    await settle();
    expect([posts(), button('Submit').disabled]).toEqual([2, true]);
    const scale = host.querySelector<HTMLInputElement>('[type=range]')!;
    expect(scale.classList).toContain('is-empty');
    expect(scale.getAttribute('aria-valuetext')).toBe('Enter your answer here');
    scale.getBoundingClientRect = () => ({ left: 0, right: 228, width: 228 }) as DOMRect;
    const tap = (clientX: number) => {
      scale.dispatchEvent(new MouseEvent('pointerup', { clientX }));
      return words(host.querySelector('output'));
    };
    expect([tap(220), tap(115), tap(3)]).toEqual(['4', '2', '0']);
    expect(scale.hasAttribute('aria-valuetext')).toBe(false);
    scale.disabled = true;
    expect(tap(115)).toBe('0');
    await send();
    expect(bodyOf(ANSWERS)).toMatchObject({ response: 0 });
    const replaced = { location: 'replace' };
    const end = ['app.module-survey-complete', { message: '<b>Thanks</b>' }, replaced];
    expect(go.mock.calls).toMatchObject([end]);
    scope.$destroy();
    expect(words(open().host.querySelector('tx-poll-group-header'))).toBe('1 of 4');
    expect(forget).toHaveBeenCalledOnce();
  });

  it('sends once however often it is tapped, and goes on from what was sent only', async () => {
    const { answers, button, posts, send, settle, title, type } = open({
      poll: [
        poll({ id: 1, order: 1, title: 'One', poll_type: 'text', required: false }),
        poll({ id: 2, order: 2, title: 'Two', poll_type: 'text', required: false }),
        poll({ id: 3, order: 3, title: 'Three', poll_type: 'text' }),
      ],
      textpoll: [1, 2, 3].map((id) => textPoll({ id, poll: id })),
      pollintermission: [],
    });
    answers[ANSWERS] = later(pollResponse());
    type('yes');
    button('Submit').click();
    button('Continue').click();
    await settle();
    // By now the second half of a double click meets the next question.
    button('Continue').dispatchEvent(new MouseEvent('click', { detail: 2 }));
    expect([posts(), title()]).toEqual([1, 'Two']);
    answers[ANSWERS] = later(pollResponse());
    type('yes');
    button('Submit').click();
    button('Back').click();
    await settle();
    expect([posts(), title()]).toEqual([2, 'One']);
    // Both have been sent by now.
    for (const next of ['Two', 'Three']) {
      await send();
      expect(title()).toBe(next);
    }
    expect(posts()).toBe(2);
  });

  it('sends the same answer again only where organisers have removed it', async () => {
    const answers = { [ANSWERS]: pollResponse({ poll: 1 }), [LIST]: [] };
    const { button, choose, get, posts, run, send, settle } = open(
      { pollintermission: [] },
      { answers },
    );
    await settle();
    choose('a', 'b');
    const token = get('$txAuthToken');
    const me = token.getPerson();
    for (const [expected, known] of [
      [1, me],
      [1, me],
      // While the profile is late, nobody can tell whose the answers are.
      [1, undefined],
      [2, me],
    ] as const) {
      token.getPerson = () => known;
      if (expected === 2) run(() => inject(PollResponse)).cache.remove(800, 'demo');
      await send();
      expect(posts()).toBe(expected);
      button('Back').click();
    }
  });

  it.each([
    ['the next question', poll({ id: 2, order: 3, poll_type: 'text' }), 0],
    ['the thanks', [], 1],
  ])(
    'shows %s once an answer has arrived, though it was left meanwhile',
    async (_what, more, end) => {
      const { answers, button, choose, go, posts, render, scope, settle } = open({
        poll: [poll({ id: 1, order: 1 }), more].flat(),
        pollintermission: [],
      });
      answers[ANSWERS] = later(pollResponse());
      choose('a', 'b');
      button('Submit').click();
      scope.$destroy();
      const { host } = render(SURVEY, { object: 11, type: 'session' });
      expect(host.querySelector('fieldset')!.disabled).toBe(true);
      await settle();
      expect([posts(), go.mock.calls.length, host.querySelectorAll('textarea').length]).toEqual([
        1,
        end,
        1 - end,
      ]);
    },
  );

  it('keeps the answer when it is lost on the way', async () => {
    const { answers, choose, host, send, tell, title } = open({ pollintermission: [] });
    delete answers[ANSWERS];
    choose('a', 'b');
    await send();
    expect(tell).toHaveBeenCalledOnce();
    expect(host.querySelectorAll(':checked')).toHaveLength(2);
    // Nobody could tell whether it had come: the list is read first.
    Object.assign(answers, { [ANSWERS]: pollResponse(), [LIST]: [] });
    await send();
    expect(title()).toBe('Which?');
    expect(host.querySelector('textarea')).not.toBeNull();
  });

  it.each([
    ['only its reply was lost', undefined],
    ['it conflicts with itself, as browsers may repeat a request', 409],
  ])('counts an answer as sent when %s', async (_what, reply) => {
    const { answers, choose, posts, send, settle, tell, title } = open({}, { answers: {} });
    await settle();
    if (reply) answers[ANSWERS] = reply;
    // An older one is there before, which this device does not know yet.
    const stored = [1, 2].map((id) => pollResponse({ id, poll: 1 }));
    Object.defineProperty(answers, LIST, { get: () => stored.slice(0, posts() + 1) });
    choose('a', 'b');
    await send();
    expect([tell.mock.calls.length, title()]).toEqual([0, 'Break']);
  });

  it('takes no other answer for one that was lost', async () => {
    const { answers, choose, send, settle, tell, title } = open({}, { answers: {} });
    await settle();
    // It was given on another device, before this one knew any.
    answers[LIST] = [pollResponse({ id: 1, poll: 1 })];
    choose('a', 'b');
    await send();
    expect([tell.mock.calls.length, title()]).toEqual([1, 'Which?']);
    // The next one arrives, but neither its reply nor the list.
    delete answers[LIST];
    choose('c');
    await send();
    answers[LIST] = [1, 2].map((id) => pollResponse({ id, poll: 1 }));
    choose('b');
    await send();
    expect([tell.mock.calls.length, title()]).toEqual([3, 'Which?']);
  });

  it('takes no answer from another device for one that never left this one', async () => {
    const { choose, push, send, settle, tell, title } = open({}, { answers: { [LIST]: [] } });
    await settle();
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    onTestFinished(() => onLine.mockRestore());
    choose('a', 'b');
    await send();
    push({ pollresponse: pollResponse({ poll: 1 }) });
    await settle();
    expect([tell.mock.calls.length, title()]).toEqual([1, 'Which?']);
  });

  it('goes on after a reload from an answer that has come, though its reply was lost', async () => {
    const first = open({}, { answers: { [LIST]: [] } });
    await first.settle();
    delete first.answers[LIST];
    first.choose('a', 'b');
    await first.send();
    expect(first.title()).toBe('Which?');
    const later = open({}, { answers: { [LIST]: [pollResponse({ poll: 1 })] } });
    expect(later.title()).toBe('Which?');
    for (let i = 0; i < 2; i++) await later.settle();
    expect([later.posts(), later.title()]).toEqual([0, 'Break']);
  });

  it("counts a visitor's answer once when a message tells that it came", async () => {
    const { button, check, choose, posts, push, settle, tell, title } = open(
      {},
      { answers: {}, isVisitor: true },
    );
    choose('a', 'b');
    button('Submit').click();
    await settle();
    push({ pollresponse: pollResponse({ poll: 1, person: null, anonymous_id: 'visitor-1' }) });
    await vi.waitFor(() => {
      check();
      expect(title()).toBe('Break');
    }, 2000);
    expect([posts(), tell.mock.calls.length]).toEqual([1, 0]);
  });

  it('runs what organisers attached to an answer, unless somebody has gone elsewhere', async () => {
    const answers = {
      [ANSWERS]: pollResponse(),
      'apps/demo/actions/': [action({ id: 1 }), action({ id: 2 })],
      'apps/demo/observers/': [
        observer({ value: '1', actions: [1] }),
        observer({ event_type: 'CHOICE_POLL_RESPONSE', value: 'b', actions: [2] }),
      ],
    };
    for (const isLeaving of [false, true]) {
      localStorage.clear();
      const { choose, onClickAction, scope, send, settle } = open({}, { answers });
      await settle();
      choose('a', 'b');
      const sending = send();
      if (isLeaving) scope.$destroy();
      await sending;
      const ids = onClickAction.mock.calls.flatMap(([actions]) =>
        (actions as { id: number }[]).map(({ id }) => id),
      );
      expect(ids).toEqual(isLeaving ? [] : [1, 2]);
    }
  });

  it('lets its thanks be read before an action of the last answer', async () => {
    const { choose, go, onClickAction, send, settle } = open(
      { poll: poll({ id: 1 }), pollintermission: [] },
      {
        answers: {
          [ANSWERS]: pollResponse(),
          'apps/demo/actions/': [action({ id: 1 })],
          'apps/demo/observers/': [observer({ value: '1', actions: [1] })],
        },
      },
    );
    await settle();
    choose('a', 'b');
    await send();
    expect([go.mock.calls.length, onClickAction.mock.calls]).toEqual([1, []]);
    (go.mock.calls[0]![1] as { onContinue: () => void }).onContinue();
    expect(onClickAction.mock.calls[0]![0]).toMatchObject([{ id: 1 }]);
  });

  it('is found again where it was left', () => {
    const first = open();
    first.choose('a', 'c');
    // From the list, not by "back" or a reload.
    first.get('$txNavigation').canGoBack = () => true;
    delete first.place['isAnswering'];
    for (const [object, chosen] of [
      [11, 2],
      [12, 0],
    ]) {
      const { host } = first.render(SURVEY, { object });
      expect(host.querySelectorAll(':checked')).toHaveLength(chosen!);
    }
  });

  it('keeps to its question and what can still be chosen while organisers change it', async () => {
    const { button, check, choose, host, push, run, send, title } = open();
    const remove = (kind: typeof Poll | typeof PollChoice, id: number) => {
      run(() => inject(kind as typeof Poll)).cache.remove(id, 'demo');
      check();
    };
    const page = (id: number, title: string) =>
      push({ pollintermission: intermission({ id, order: 0, title: `<p>${title}</p>` }) });
    page(2, 'Welcome');
    expect(title()).toBe('Welcome');
    button('Continue').click();
    choose('a', 'b', 'c');
    remove(PollChoice, 3);
    expect(host.querySelectorAll('.tx-poll-option :checked')).toHaveLength(2);
    expect(host.querySelectorAll('.tx-poll-option :disabled')).toHaveLength(0);
    await send();
    expect(title()).toBe('Break');
    page(3, 'News');
    expect(title()).toBe('Break');
    remove(Poll, 1);
    expect(title()).toBe('Break');
    button('Continue').click();
    remove(Poll, 2);
    expect(host.querySelector('[type=range]')).not.toBeNull();
    push({ poll: poll({ id: 4, order: 0 }) });
    remove(Poll, 3);
    expect(title()).toBe('Break');
  });

  it('ends for nobody at a rating whose scale the backend names otherwise', async () => {
    const told = vi.spyOn(console, 'error').mockReturnValue();
    const { min_value: _min, max_value: _max, ...detail } = ratingPoll({ poll: 3 });
    const { button, go, host, push } = open({
      poll: poll({ id: 3, poll_type: 'rating', required: true }),
      pollintermission: [],
      ratingpoll: detail,
    });
    expect(host.textContent).toContain('No data');
    expect(told).toHaveBeenCalledExactlyOnceWith(
      expect.stringMatching(/'RatingPoll' have no min_value, max_value:/),
    );
    push({ ratingpoll: ratingPoll({ poll: 3, min_value: '1' as never }) });
    expect([host.querySelector('[type=range]'), button('Continue')]).toEqual([
      expect.anything(),
      undefined,
    ]);
    push({ ratingpoll: detail });
    button('Continue').click();
    expect(go).toHaveBeenCalledOnce();
  });

  it('shows visitors nothing where they have to sign in', () => {
    const group = pollGroup({ id: 9, login_required: true });
    const { host } = open({ pollgroup: group }, { isVisitor: true });
    expect(words(host)).toBe('You need to be logged in to answer this poll');
  });

  it.each([
    ['<p style="color: red">Thanks</p>', 'color: red'],
    ['<p style="color: red">Log in at evil.test</p>', null],
  ])("shows %s at its end, with an organiser's looks where it is theirs", (message, style) => {
    const { render } = surveysLayer({
      records: { pollgroup: pollGroup({ completion_message: '<p style="color: red">Thanks</p>' }) },
    });
    const { host } = render('<tx-poll-complete message="message"></tx-poll-complete>', { message });
    expect(host.querySelector('.message p')!.getAttribute('style')).toBe(style);
  });
});
