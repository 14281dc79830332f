import { inject } from '@app/kit';
import { People } from '@app/data/people/people.models';
import '@app/features/directory/people/people-fetcher.service';
import { eventLayer } from '@app/testing/event-layer';
import { chat, chatMessage, person } from '@demo/records';
import { Chat, ChatMessage, type ChatMessageRecord, type ChatRecord } from './chat.models';
import './chat.routes';
import './chat.service';
import './screens';

const ANN = 5;
const BEN = 9;
const last = (given: Partial<ChatMessageRecord> = {}) =>
  chatMessage({ read_by: [ANN, BEN], ...given });

interface Given {
  chats?: ChatRecord[];
  messages?: ChatMessageRecord[];
  answers?: Record<string, unknown>;
}

function page({ chats = [], messages = [], answers = {} }: Given = {}) {
  const usual = {
    'apps/demo/chats/': chats,
    'apps/demo/chats/40/messages/': messages,
    'apps/demo/chats/40/mark-read/': {},
  };
  let held: ReturnType<typeof person> | undefined = person({ id: ANN });
  const failures: unknown[] = [];
  const go = vi.fn();
  const layer = eventLayer({
    // The very object: tests change it.
    answers: Object.assign(answers, { ...usual, ...answers }),
    fakes: {
      $txFailures: { tell: (failure) => void failures.push(failure) },
      $txImagePreviewDialog: {},
    },
    go,
    me: () => held,
  });
  const cacheOf = <T extends { cache: { push(records: object): unknown } }>(get: () => T) =>
    layer.run(get).cache;
  cacheOf(() => inject(People)).push([
    person({ id: ANN, first_name: 'Ann', last_name: 'Lee' }),
    person({ id: BEN, first_name: 'Bén', last_name: 'Osei' }),
  ]);
  return {
    ...layer,
    chats: cacheOf(() => inject(Chat)),
    failures,
    go,
    messages: cacheOf(() => inject(ChatMessage)),
    signOut: () => (held = undefined),
    setPerson: (next: typeof held) => (held = next),
    async open(element: string) {
      const page = layer.render(`<tx-app>${element}</tx-app>`);
      document.body.replaceChildren(page.host);
      await layer.settle();
      const leave = () => (page.scope.$destroy(), page.element.remove());
      return { ...page, leave };
    },
  };
}

beforeAll(() => {
  // Tests read no nested styles.
  const style = document.createElement('style');
  style.textContent = '.conversation { overflow-y: auto; }';
  document.head.append(style);
});
beforeEach(() => {
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(500);
  HTMLElement.prototype.scrollTo = () => undefined;
});
afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

describe('the chats of whoever is signed in', () => {
  const chats = [
    chat({ id: 40, r_last_message: last({ read_by: [BEN] }) }),
    chat({ id: 41, r_last_message: last() }),
    chat({ id: 42 }),
    chat({ id: 43, peers: [BEN, 7], r_last_message: last({ read_by: [] }) }),
  ];

  it('count while their last message is unread, and nobody else’s do', async () => {
    const { check, chats: cache, get, messages, settle, setPerson } = page();
    const service = get('$txChatService');
    // The server may not count who wrote a message among its readers.
    const own = { sender: ANN, read_by: [] };
    const counts: number[] = [];
    service.getBadgeNumber().subscribe((count) => counts.push(count));
    setPerson(undefined);
    cache.push(chats);
    messages.push([
      last({ id: 1, chat: 40, read_by: [BEN] }),
      last({ id: 2, ...own }),
      last({ chat: 43 }),
    ]);
    await settle();
    setPerson(person({ id: ANN }));
    check();
    cache.push(chat({ id: 40, r_last_message: last(own) }));
    check();
    expect(counts).toEqual([0, 1, 0]);
    expect(service.getMessages().map(({ id }) => id)).toEqual([1, 2]);
    expect(service.getUnreadMessages().map(({ id }) => id)).toEqual([1]);
  });

  it('are listed and found by the other one’s name', async () => {
    const { go, open, settle } = page({ chats });
    const { host, texts } = await open('<tx-user-chat-list></tx-user-chat-list>');
    const search = async (text: string, found: string[]) => {
      const field = host.querySelector('input')!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await vi.waitFor(async () => {
        await settle();
        expect(texts('tx-chat-list-item strong, .tx-empty')).toEqual(found);
      });
    };
    await search('ann', ['No chat has been found']);
    await search('BEN o', ['Bén Osei', 'Bén Osei']);
    host.querySelector<HTMLElement>('tx-chat-list-item button')!.click();
    expect(go).toHaveBeenCalledWith('app.chat', { chatId: 40 });
  });

  it.each([
    [{ sender: ANN, text: 'Hi' }, 'You: Hi'],
    [{ sender: BEN, text: 'Hi' }, 'Bén Osei: Hi'],
    [{ sender: 77, text: 'Hi' }, '-: Hi'],
  ])('show %j as "%s"', async (message, line) => {
    const { open } = page({ chats: [chat({ r_last_message: last(message) })] });
    const { texts } = await open('<tx-user-chat-list></tx-user-chat-list>');
    expect(texts('small')).toEqual([line]);
  });

  it('name somebody who did not come with the event’s people', async () => {
    const { open, sent, settle } = page({
      chats: [chat({ peers: [ANN, 8], r_last_message: last() })],
      answers: { 'apps/demo/peoples/8/': person({ id: 8, first_name: 'Eve', last_name: 'Ng' }) },
    });
    const { texts } = await open('<tx-user-chat-list></tx-user-chat-list>');
    await settle();
    expect([texts('strong'), sent.filter((path) => path.includes('peoples'))]).toEqual([
      ['Eve Ng'],
      ['apps/demo/peoples/8/'],
    ]);
  });

  it('say so when the other one was deleted', async () => {
    const { open, settle } = page({
      chats: [chat({ peers: [ANN, 8], r_last_message: last() })],
      answers: { 'apps/demo/peoples/8/': 404 },
    });
    const { texts } = await open('<tx-user-chat-list></tx-user-chat-list>');
    await settle();
    expect(texts('strong')).toEqual(['Deleted User']);
  });

  it.each([
    ['that there are none', {}, 'You have no active chats'],
    ['that they did not come', { answers: { 'apps/demo/chats/': 503 } }, 'check your connection'],
  ])('say %s', async (_what, given, text) => {
    const { host } = await page(given).open('<tx-user-chat-list></tx-user-chat-list>');
    expect(host.textContent).toContain(text);
  });
});

describe('a chat', () => {
  const SEND = 'apps/demo/chats/40/messages/';
  const chats = [chat({ r_last_message: last() })];
  /** In the device's own time zone, in which chats tell the time. */
  const at = (time: string) => new Date(`2027-05-05T${time}:00`).toISOString();
  const element = '<tx-chat chat-id="40"></tx-chat>';

  async function open(given: Given = {}) {
    const layer = page({ chats, ...given });
    const screen = await layer.open(element);
    const field = () => document.querySelector('textarea')!;
    return {
      ...layer,
      ...screen,
      reopen: () => layer.open(element),
      field,
      write(text: string) {
        field().value = text;
        field().dispatchEvent(new Event('change'));
      },
      submit: () => document.querySelector('form')!.dispatchEvent(new Event('submit')),
      reads: () => layer.sent.filter((path) => path.endsWith('mark-read/')).length,
      posts: () => layer.sent.filter((path) => path === `POST ${SEND}`).length,
    };
  }

  it('shows its messages by time, each longer pause with the time', async () => {
    const { host, messages, settle, texts } = await open({
      messages: [
        last({ id: 1, text: 'three', created: at('10:09') }),
        last({ id: 2, text: 'one', created: at('10:00'), sender: ANN }),
        last({ id: 3, text: 'two', created: at('10:03') }),
        last({ id: 4, text: 'elsewhere', chat: 41 }),
      ],
    });
    expect(texts('tx-chat-message bdi')).toEqual(['one', 'two', 'three']);
    expect(texts('time')).toEqual(['10:00AM', '10:09AM']);

    // Without them for a moment, the conversation would be shorter, and no longer at its end.
    const times = [...host.querySelectorAll('time')];
    messages.push(last({ id: 1, text: 'three, again', created: at('10:09') }));
    await settle();
    expect(texts('tx-chat-message bdi')[2]).toBe('three, again');
    const now = [...host.querySelectorAll('time')];
    expect(now.every((time, place) => time === times[place])).toBe(true);
  });

  it('unfolds new messages, and none of the older ones that the server adds', async () => {
    let answer!: (messages: ChatMessageRecord[]) => void;
    const answers = { [SEND]: new Promise((resolve) => (answer = resolve)) };
    const { check, host, messages, settle, texts } = await open({ answers });
    const live = last({ id: 2, text: 'live', created: at('10:01') });
    messages.push(live);
    await settle();
    expect(host.querySelector('[role=log][aria-busy=true]'), 'untold').not.toBeNull();
    answer([last({ id: 1, text: 'older', created: at('10:00') }), live]);
    await settle();
    expect([texts('tx-chat-message bdi'), texts('.is-fresh bdi')]).toEqual([['older', 'live'], []]);
    messages.push(last({ id: 3, text: 'new', created: at('10:02') }));
    await settle();
    expect(texts('.is-fresh bdi')).toEqual(['new']);
    await vi.waitFor(() => {
      check();
      expect(host.querySelector('[role=log][aria-busy=false]'), 'told').not.toBeNull();
    });
  });

  it.each([
    ['others', { chats: [chat({ peers: [BEN, 7], r_last_message: last() })] }, 'we can'],
    ['nobody', { chats: [] }, 'we can'],
  ])('of %s shows nothing and is not marked as read', async (_who, given, text) => {
    const { host, reads, texts } = await open({ ...given, messages: [last()] });
    expect([texts('tx-chat-message, form, tx-person-card-header'), reads()]).toEqual([[], 0]);
    expect(host.textContent).toContain(text);
  });

  it('is marked as read when it opens, and once for each message that comes then', async () => {
    const { chats: cache, reads, settle } = await open();
    expect(reads()).toBe(1);
    const come = async (given: Partial<ChatMessageRecord>) => {
      cache.push(chat({ r_last_message: last({ read_by: [BEN], ...given }) }));
      await settle();
    };
    await come({ created: at('11:00') });
    await come({ created: at('11:00') });
    expect(reads()).toBe(2);
    await come({ created: at('11:01'), sender: ANN, read_by: [] });
    await come({ created: at('11:00'), read_by: [ANN, BEN] });
    expect(reads()).toBe(2);
    await come({ created: at('11:02') });
    expect(reads()).toBe(3);
  });

  it('sends what was typed, once, and keeps what is typed meanwhile', async () => {
    const answers: Record<string, unknown> = {};
    const { bodyOf, failures, field, messages, posts, settle, submit, texts, write } = await open({
      answers,
    });
    let answer!: (body: unknown) => void;
    answers[SEND] = new Promise((resolve) => (answer = resolve));
    write('Hello');
    submit();
    submit();
    write('and');
    await settle();
    expect([field().value, posts()]).toEqual(['and', 1]);
    expect(bodyOf(SEND)).toEqual({ app: 'demo', chat: 40, text: 'Hello' });
    // Its message may come before its answer.
    messages.push(last({ id: 7, text: 'Hello' }));
    answer(last({ id: 7, text: 'Hello' }));
    await settle();
    expect([texts('tx-chat-message bdi'), field().value, failures]).toEqual([['Hello'], 'and', []]);
    write(' \n');
    submit();
    await settle();
    expect(posts()).toBe(1);
  });

  it.each([
    ['to the field', false],
    ['to its chat, when that was left', true],
  ])('gives a message that was refused back %s', async (_where, leaves) => {
    const answers: Record<string, unknown> = {};
    const { failures, field, leave, reopen, settle, submit, write } = await open({ answers });
    let refuse!: (status: number) => void;
    answers[SEND] = new Promise((resolve) => (refuse = resolve));
    write('Lost');
    submit();
    write('and more');
    await settle();
    if (leaves) leave();
    refuse(500);
    await vi.waitFor(() => expect(failures).toHaveLength(1));
    await settle();
    if (leaves) await reopen();
    expect(field().value).toBe('Lost\nand more');
  });

  it('asks visitors to sign in', async () => {
    const layer = page({ chats });
    layer.signOut();
    const { texts } = await layer.open(element);
    expect(texts('.tx-empty p')).toEqual(['You must be logged in to chat']);
  });
});
