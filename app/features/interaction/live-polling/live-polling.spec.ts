import { PollResponse } from '@app/features/interaction/surveys/surveys.models';
import { inject } from '@app/kit';
import { later } from '@app/testing/network';
import { ANSWERS, surveysLayer } from '@app/testing/surveys';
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

  function open(more: object = {}, isVisitor = false) {
    const state = livePollGroup({ id: 3, content_type: 'poll', object_id: 1, can_answer: true });
    const all = surveysLayer({
      records: { ...records, livepollgroup: state, ...more },
      answers: { [ANSWERS]: pollResponse({ poll: 1 }) },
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
    expect(shown()).toEqual(['One']);
    type('typed');
    show({ can_answer: false });
    expect([shown(), field().value]).toEqual([['One', 'Closed'], 'typed']);
    expect(host.querySelector('fieldset')!.disabled).toBe(true);
    show({ object_id: 2 });
    expect([shown(), field().value]).toEqual([['Two'], '']);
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
    ['is closed and opened again', true, false],
    ['comes back after another one', true, false],
    ['has lost its answers', false, true],
  ])('takes the same answer again when the question %s', async (what, mayRepeat, isLost) => {
    const { check, field, posts, run, send, show, shown, type } = open({
      pollgroup: pollGroup({ ...group, allow_resubmission: mayRepeat }),
    });
    type('wet');
    await send();
    expect(shown()).toEqual(['One', 'Survey Answered']);
    if (isLost) run(() => inject(PollResponse)).cache.clear();
    else show(what.includes('closed') ? { can_answer: false } : { object_id: 2 });
    check();
    show({});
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
    expect(shown()).toEqual(['One', 'Survey Answered']);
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
