import { PollResponse } from '@app/features/interaction/surveys/surveys.models';
import { inject } from '@app/kit';
import { later } from '@app/testing/network';
import { ANSWERS, LIST, surveysLayer } from '@app/testing/surveys';
import {
  intermission,
  livePollGroup,
  livePollingModule,
  poll,
  pollGroup,
  pollResponse,
  textPoll,
} from '@demo/records';
import './live-polling.models';
import './screens';

const words = (element?: Element | null) => element?.textContent?.replace(/\s+/g, ' ').trim();

describe('a module of a live poll', () => {
  const path = 'apps/demo/modules/32/livepolling/';
  const older = livePollingModule({ id: 81, module: 32, livepollgroup: 2 });

  async function open(answer: unknown, livepollingmodule: object | object[] = []) {
    const all = surveysLayer({ answers: { [path]: answer }, records: { livepollingmodule } });
    const { host } = all.render('<tx-livepolling-module></tx-livepolling-module>');
    await all.settle();
    await all.settle();
    return { ...all, host };
  }

  it.each([
    ['the server names', { ...older, livepollgroup: 3 }, older, 3],
    ['the device knows, when the server does not answer', 500, older, 2],
  ])('leads on to the one that %s, and "back" not to itself', async (_what, answer, known, id) => {
    const { forget, go } = await open(answer, known);
    expect(forget).toHaveBeenCalledOnce();
    const replaced = { location: 'replace' };
    expect(go.mock.calls).toEqual([['app.live-polling', { livePollGroupId: id }, replaced]]);
  });

  it('says when there is none, and when nobody can tell', async () => {
    const { go, host, push, settle } = await open({ ...older, livepollgroup: null });
    expect([words(host), go.mock.calls]).toEqual(['There are currently no linked polls', []]);
    push({ livepollingmodule: older });
    await settle();
    expect(go).toHaveBeenCalledOnce();
    const { host: offline } = await open(500);
    expect(offline.querySelector('[role=alert]')).not.toBeNull();
  });
});

describe('a live poll', () => {
  const TITLES = ['One', 'Two', 'Three'];
  const group = { id: 20, livepollgroup: 3 };
  const polls = TITLES.map((title, index) =>
    poll({ id: index + 1, pollgroup: 20, title, poll_type: 'text' }),
  );
  const records = {
    pollgroup: pollGroup(group),
    poll: polls,
    pollintermission: intermission({ id: 1, pollgroup: 20, title: '<p>Film</p>' }),
    textpoll: polls.map(({ id }) => textPoll({ id, poll: id })),
  };

  function open(more: object = {}, isVisitor = false, answers: object = {}) {
    const state = livePollGroup({ id: 3, content_type: 'poll', object_id: 1, can_answer: true });
    const all = surveysLayer({
      records: { ...records, livepollgroup: state, ...more },
      answers: { [ANSWERS]: pollResponse({ poll: 1 }), ...answers },
      isVisitor,
    });
    const { host } = all.render(
      '<tx-app><tx-live-poll live-poll-group-id="3"></tx-live-poll></tx-app>',
    );
    const show = (given: object) => all.push({ livepollgroup: { ...state, ...given } });
    const shown = () => [...host.querySelectorAll('h2, .message, .closed')].map(words);
    const field = () => host.querySelector('textarea')!;
    const type = (text: string) => {
      field().value = text;
      field().dispatchEvent(new Event('input'));
    };
    const send = async () => {
      host.querySelector<HTMLElement>('.send')!.click();
      await all.settle();
    };
    const posts = () => all.sent.filter((path) => path.startsWith('POST')).length;
    return { ...all, field, host, posts, send, show, shown, type };
  }

  it('follows the presenter, and keeps what was typed', () => {
    const { field, host, goHome, sent, show, shown, type } = open();
    const isHeld = () => !!host.querySelector('.tx-held');
    expect(shown()).toEqual(['One']);
    type('typed');
    show({ can_answer: false });
    expect([shown(), field().value]).toEqual([['One', 'Closed'], 'typed']);
    expect(host.querySelector('fieldset')!.disabled).toBe(true);
    host.querySelector('.tx-held')!.classList.remove('tx-held');
    show({ object_id: 2 });
    expect([shown(), field().value, isHeld()]).toEqual([['Two'], '', true]);
    show({ content_type: 'pollintermission', object_id: 1 });
    expect(shown()).toEqual(['Film']);
    host.querySelector('button')!.click();
    expect(goHome).toHaveBeenCalledOnce();
    show({ content_type: '', object_id: null });
    expect(shown()).toEqual(['Stand by for the Live Poll to begin']);
    show({});
    expect(field().value).toBe('typed');
    expect(sent.filter((path) => path === 'apps/demo/polls/2/')).toHaveLength(1);
  });

  it.each([
    ['once, where the group says so', { allow_resubmission: false }, {}, true],
    ['once, where the question says so', {}, { single_response_only: true }, true],
    ['again otherwise, when it is another one', {}, {}, false],
  ])('takes an answer %s', async (_what, ofGroup, ofPoll, isOnce) => {
    const { bodyOf, field, sent, send, shown, success, type } = open({
      pollgroup: pollGroup({ ...group, ...ofGroup }),
      poll: { ...polls[0]!, ...ofPoll },
    });
    await send();
    expect(sent.filter((path) => path.startsWith('POST'))).toEqual([]);
    type('wet');
    await send();
    expect(bodyOf(ANSWERS)).toEqual({
      response: 'wet',
      response_type: 'asd',
      poll: 1,
      anonymous_id: null,
    });
    expect(success).toHaveBeenCalledExactlyOnceWith('Response submitted!');
    expect(shown()).toEqual(['One', 'Survey Answered']);
    expect(field().matches(':disabled')).toBe(isOnce);
    const later = open({ pollresponse: pollResponse({ poll: 1 }) });
    expect([later.shown(), later.field().value]).toEqual([['One', 'Survey Answered'], '']);
    if (isOnce) return;
    type('dry');
    expect(shown()).toEqual(['One']);
    type('wet');
    expect(shown()).toEqual(['One', 'Survey Answered']);
  });

  it.each([
    ['is closed and opened again', { can_answer: false }],
    ['comes back after another one', { object_id: 2 }],
  ])('takes the same answer again when the question %s', async (_what, pause) => {
    const { answers, field, posts, send, show, shown, type } = open();
    type('wet');
    await send();
    expect(shown()).toEqual(['One', 'Survey Answered']);
    show(pause);
    show({});
    answers[ANSWERS] = pollResponse({ id: 801, poll: 1 });
    expect([shown(), field().value]).toEqual([['One'], '']);
    type('wet');
    await send();
    expect([shown(), posts()]).toEqual([['One', 'Survey Answered'], 2]);
    type('dry');
    for (const state of [pause, {}]) show(state);
    expect(field().value, 'what was not sent').toBe('dry');
  });

  it('takes an answer again that the organisers have removed', async () => {
    const { check, field, posts, run, send, shown, type } = open({
      pollgroup: pollGroup({ ...group, allow_resubmission: false }),
    });
    type('wet');
    await send();
    run(() => inject(PollResponse)).cache.clear();
    check();
    expect([shown(), field().value, field().matches(':disabled')]).toEqual([['One'], 'wet', false]);
    await send();
    expect([shown(), posts()]).toEqual([['One', 'Survey Answered'], 2]);
  });

  it.each([
    [{ person: 5 }, ['One', 'Survey Answered']],
    [{ person: 9 }, ['One']],
  ])('knows on a later visit whether the attendee has answered: %j', (whose, expected) => {
    const { shown, type } = open({ pollresponse: pollResponse({ poll: 1, ...whose }) });
    expect(shown()).toEqual(expected);
    type('wet');
    expect(shown()).toEqual(['One']);
  });

  it('marks the question that was answered, not the one that came meanwhile', async () => {
    const { answers, field, host, send, show, shown, type } = open({
      pollgroup: pollGroup({ ...group, allow_resubmission: false }),
    });
    answers[ANSWERS] = later(pollResponse({ poll: 1 }));
    type('wet');
    const sending = send();
    show({ object_id: 2 });
    expect(host.querySelector('fieldset')!.disabled).toBe(false);
    await sending;
    expect([shown(), field().value]).toEqual([['Two'], '']);
    show({ object_id: 1 });
    expect([shown(), field().value]).toEqual([['One', 'Survey Answered'], '']);
  });

  it('tells of an answer that has come late, unless the question was put again meanwhile', async () => {
    const lose = async () => {
      localStorage.clear();
      const page = open({}, false, { [LIST]: [] });
      delete page.answers[ANSWERS];
      page.type('wet');
      await page.send();
      expect([page.shown(), page.tell.mock.calls.length]).toEqual([['One'], 1]);
      return page;
    };
    const come = pollResponse({ poll: 1 });
    await lose();
    const reloaded = open({}, false, { [LIST]: [come] });
    for (let i = 0; i < 2; i++) await reloaded.settle();
    expect([reloaded.shown(), reloaded.posts()]).toEqual([['One', 'Survey Answered'], 0]);
    expect(reloaded.success).toHaveBeenCalledOnce();

    const { answers, posts, push, send, show, shown } = await lose();
    for (const state of [{ can_answer: false }, {}]) show(state);
    push({ pollresponse: come });
    answers[ANSWERS] = pollResponse({ id: 801, poll: 1 });
    expect(shown()).toEqual(['One']);
    await send();
    expect([shown(), posts()]).toEqual([['One', 'Survey Answered'], 2]);
  });

  it('keeps an answer that was lost, and has visitors sign in where that is wanted', async () => {
    const { answers, field, send, tell, type } = open();
    delete answers[ANSWERS];
    type('wet');
    await send();
    expect([tell.mock.calls.length, field().value]).toEqual([1, 'wet']);

    const login = pollGroup({ ...group, login_required: true });
    const visitor = open({ pollgroup: login }, true);
    visitor.type('wet');
    await visitor.send();
    expect(visitor.showDialog).toHaveBeenCalledExactlyOnceWith(
      'You need to be logged in to respond to this poll!',
    );
    expect(visitor.sent.filter((path) => path.startsWith('POST'))).toEqual([]);
  });

  it('asks again for a question that did not come', async () => {
    const { answers, host, settle, shown } = open({ poll: [], textpoll: [] });
    await settle();
    answers['apps/demo/polls/1/'] = polls[0];
    answers['apps/demo/textpolls/1/'] = textPoll({ poll: 1 });
    host.querySelector<HTMLElement>('[role=alert] button')!.click();
    await settle();
    expect([shown(), host.querySelector('textarea')]).toEqual([['One'], expect.anything()]);
  });
});
