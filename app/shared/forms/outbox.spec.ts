import { Component } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { Outbox } from './outbox';

interface Said {
  id: number;
  text: string;
  by: string;
}

let listed: Said[] | undefined;
let ask: () => Promise<unknown>;
const onSent = vi.fn();

@Component({ selector: 'txOutboxHost', template: '' })
export class OutboxHostComponent {
  readonly outbox = new Outbox<Said>({
    place: () => 'chat 1',
    getListed: () => listed,
    isOwn: ({ by }) => by === 'ann',
    ask: () => ask(),
    onSent,
  });
}

/** The page, loaded anew on the same device. */
function open() {
  const tell = vi.fn();
  const layer = eventLayer({ fakes: { $txFailures: { tell } }, params: {} });
  const { element } = layer.render('<tx-outbox-host></tx-outbox-host>');
  const { outbox } = element.controller('txOutboxHost') as OutboxHostComponent;
  const save = vi.fn((_text: string): Promise<unknown> => Promise.reject(new Error('No answer')));
  const send = async (text = outbox.draft.text) => {
    outbox.draft.text = text;
    const isSent = await outbox.send(save);
    layer.check();
    return isSent;
  };
  return { ...layer, outbox, save, send, tell };
}

const said = (id: number, text = 'Hi', by = 'ann') => ({ id, text, by });

describe('what is sent', () => {
  beforeEach(() => {
    listed = [said(1)];
    ask = () => Promise.resolve();
  });

  it('counts as sent when only its answer was lost', async () => {
    const { outbox, save, send, tell } = open();
    ask = async () => (listed = [said(3), said(1)]);
    const sending = send('Hi');
    outbox.draft.text += '\nNext';
    expect([await send(), await sending]).toEqual([false, true]);
    expect([outbox.draft.text, outbox.isSending]).toEqual(['Next', false]);
    expect([save.mock.calls.length, tell.mock.calls.length]).toEqual([1, 0]);
  });

  it.each([
    ['nothing newer is there', [said(1)]],
    ['somebody else says the same', [said(1), said(2, 'Hi', 'ben')]],
  ])('has failed when %s', async (_what, list) => {
    const { outbox, save, send, tell } = open();
    ask = async () => (listed = list);
    expect([await send('Hi'), outbox.draft.text]).toEqual([false, 'Hi']);
    expect(tell).toHaveBeenCalledOnce();
    save.mockResolvedValue({});
    expect([await send(), outbox.draft.text]).toEqual([true, '']);
    expect(save).toHaveBeenCalledTimes(2);
  });

  it('has failed at once when the server refuses it', async () => {
    const { outbox, save, send, tell } = open();
    const refusal = { status: 400 };
    save.mockRejectedValue(refusal);
    ask = async () => (listed = [said(2), said(1)]);
    expect([await send('Hi'), outbox.draft]).toEqual([false, { text: 'Hi' }]);
    expect(tell).toHaveBeenCalledExactlyOnceWith(refusal);
  });

  it('is looked for before it goes out once more, also after a reload', async () => {
    ask = () => Promise.reject(new Error('No network'));
    await open().send('Hi');
    const later = open();
    expect([await later.send(), later.outbox.draft.text]).toEqual([false, 'Hi']);
    ask = async () => (listed = [said(1), said(2)]);
    expect([await later.send(), later.outbox.draft.text]).toEqual([true, '']);
    expect(later.save).not.toHaveBeenCalled();
  });

  it('has failed, and waits to go out again, while the list hangs', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    let answer!: () => void;
    ask = () => new Promise<void>((resolve) => (answer = resolve));
    const { save, send, tell } = open();
    for (const tries of [1, 2]) {
      const sending = send('Hi');
      await vi.advanceTimersByTimeAsync(5200);
      expect([await sending, tell.mock.calls.length]).toEqual([false, tries]);
    }
    expect(save).toHaveBeenCalledOnce();
    answer();
    await vi.advanceTimersByTimeAsync(0);
    save.mockResolvedValue({});
    expect(await send()).toBe(true);
    vi.useRealTimers();
  });

  it('is no failure where the event’s channel brings it, though no list comes', async () => {
    ask = () => Promise.reject(new Error('No network'));
    const { outbox, send, tell } = open();
    const sending = send('Hi');
    setTimeout(() => (listed = [said(1), said(2)]), 100);
    expect([await sending, outbox.draft.text, tell.mock.calls]).toEqual([true, '', []]);
  });

  it.each([
    ['Ok', ''],
    ['Ok\nAt nine?', 'At nine?'],
    ['Ok then', 'Ok then'],
    ['Okay, at nine?', 'Okay, at nine?'],
    ['Yes', 'Yes'],
  ])('leaves the field when it comes late: of "%s" stays "%s"', async (text, rest) => {
    ask = () => Promise.reject(new Error('No network'));
    const { check, outbox, send } = open();
    onSent.mockClear();
    await send('Ok');
    Object.assign(outbox.draft, { text, photo: 'a.png' });
    check();
    listed = [said(1), said(2, 'Ok')];
    check();
    const photo = rest === text ? 'a.png' : undefined;
    expect(outbox.draft).toEqual({ text: rest, photo });
    expect(onSent).toHaveBeenCalledTimes(rest ? 0 : 1);
  });

  it('is still known when its text has been another one meanwhile', async () => {
    ask = () => Promise.reject(new Error('No network'));
    const { check, outbox, save, send } = open();
    await send('Ok');
    outbox.draft.text = 'Okay';
    check();
    ask = async () => (listed = [said(1), said(2, 'Ok')]);
    expect([await send('Ok'), save.mock.calls.length]).toEqual([true, 1]);
  });

  it('is forgotten once its text is', async () => {
    ask = () => Promise.reject(new Error('No network'));
    const { check, outbox, send } = open();
    await send('Hi');
    outbox.draft.text = '';
    check();
    expect(JSON.stringify(localStorage)).not.toContain('Hi');
  });
});
