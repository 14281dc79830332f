import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { DraftsService, type Rules } from './drafts.service';

interface Note {
  title: string;
  body: string;
}
const NOTE: Rules<Note> = {
  fields: ['title', 'body'],
  isLasting: true,
  merge: { body: (before, typed, latest) => `${before}|${typed}|${latest}` },
};
const OLD = { title: 'A', body: 'Old' };

/** The page, loaded anew on the same device. */
function page(user?: string) {
  let me = user;
  const layer = eventLayer({ me: () => (me ? { user: me } : undefined) });
  const drafts = layer.run(() => inject(DraftsService));
  const draft = (app = 'demo', place = 'chat 1') =>
    drafts.draft(app, place, { text: '' } as { text: string; picture?: File });
  return {
    drafts,
    draft,
    signIn: (name?: string) => (me = name),
    write(text: string) {
      draft().text = text;
      layer.check();
    },
    /** The form on a newer record. */
    edit: (record: Partial<Note> = {}) =>
      drafts.edit('demo', 'note 1', { ...OLD, ...record }, NOTE),
    changes: () => drafts.changes('demo', 'note 1'),
    check: layer.check,
  };
}

describe('what is typed', () => {
  it('is there after a reload, in its event and place, for its user', () => {
    const now = page('ann/1');
    now.draft().picture = new File([], 'a.png');
    now.write('Hi');
    expect(now.draft().picture).toBeDefined();
    expect(page('ann/1').draft()).toEqual({ text: 'Hi' });
    for (const other of [
      page('ann/1').draft('next'),
      page('ann/1').draft('demo', 'chat 2'),
      page('ann').draft(),
      page().draft(),
    ]) {
      expect(other).toEqual({ text: '' });
    }
  });

  it.each<[string, (now: ReturnType<typeof page>) => void]>([
    ['emptied', (now) => now.write('')],
    ['stored', ({ drafts }) => drafts.drop('demo', 'chat 1')],
    ['left by its user', ({ drafts }) => drafts.forget()],
  ])('is gone once it is %s', (_what, end) => {
    const now = page('ann');
    now.write('Hi');
    end(now);
    now.check();
    expect([now.draft().text, page('ann').draft().text]).toEqual(['', '']);
  });

  it('is kept for a day, and stands in an open form for longer', () => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const now = page('ann');
    now.write('Hi');
    vi.setSystemTime(Date.now() + 86_400_001);
    now.check();
    expect([now.draft().text, page('ann').draft().text]).toEqual(['Hi', '']);
    vi.useRealTimers();
  });

  it('waits for its user after a login has ended', () => {
    const now = page('ann');
    now.write('Hi');
    for (const other of [undefined, 'ben', undefined]) {
      now.signIn(other);
      now.check();
      expect(now.draft().text).toBe('');
    }
    now.signIn('ann');
    expect(now.draft().text).toBe('Hi');
  });

  it('goes along with a visitor who signs in', () => {
    const now = page();
    now.write('Why?');
    now.signIn('ann');
    expect(now.draft().text).toBe('Why?');
    expect([page('ben').draft().text, page().draft().text]).toEqual(['', '']);
    expect(page('ann').draft().text).toBe('Why?');
  });

  it('follows what another page of the same user does', () => {
    const now = page('ann');
    now.write('Hi');
    const other = page('ann');
    other.draft();
    const tell = () => dispatchEvent(new StorageEvent('storage', { key: 'typed/ann/demo/chat 1' }));
    now.write('Hi there');
    tell();
    expect(other.draft().text).toBe('Hi there');
    now.drafts.forget();
    tell();
    expect(other.draft().text).toBe('');
  });

  it('lasts while a browser refuses its storage', () => {
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new Error('QuotaExceededError');
    });
    const now = page('ann');
    now.write('Hi');
    now.signIn(undefined);
    now.check();
    now.signIn('ann');
    expect(now.draft().text).toBe('Hi');
    vi.restoreAllMocks();
  });

  it('is what a record is changed by, whose other fields follow the server', () => {
    const now = page('ann');
    const form = now.edit();
    form.title = 'Mine';
    expect(now.changes()).toEqual({ title: 'Mine' });
    now.check();
    for (const { changes, edit } of [now, page('ann')]) {
      expect(changes()).toEqual({ title: 'Mine' });
      expect(edit({ body: 'Newer' })).toEqual({ title: 'Mine', body: 'Newer' });
    }
    expect(now.edit({ title: 'Mine' })).toBe(form);
    expect(now.changes()).toEqual({});
    expect(now.edit({ title: 'B' })).toEqual({ title: 'B', body: 'Old' });
    expect(JSON.stringify(localStorage)).not.toContain('Mine');
    now.edit({ body: undefined }).body = '';
    expect(now.changes()).toEqual({});
  });

  it('is merged once with what another device has changed in the same field', () => {
    const now = page('ann');
    now.edit().body = 'Mine';
    now.check();
    const merged = { body: 'Old|Mine|Theirs' };
    for (const { changes, check, edit } of [now, page('ann'), now]) {
      expect(edit({ body: 'Theirs' })).toMatchObject(merged);
      expect(changes()).toEqual(merged);
      check();
    }
  });

  it('is not merged with the older record of another page', () => {
    const now = page('ann');
    const other = page('ann');
    const edit = () => other.drafts.edit('demo', 'note 1', OLD, NOTE);
    edit();
    now.edit({ body: 'Theirs' }).body = 'Theirs and mine';
    now.check();
    dispatchEvent(new StorageEvent('storage', { key: 'typed/ann/demo/note 1' }));
    expect(edit().body).toBe('Theirs and mine');
    expect(other.edit({ body: 'Theirs' }).body).toBe('Theirs and mine');
  });

  it('is not merged with what was sent, also where only the message of it comes', () => {
    const { changes, drafts, edit } = page('ann');
    edit().body = 'Sent';
    drafts.sending('demo', 'note 1', changes());
    edit().body = 'Send';
    expect(edit({ body: 'Sent' }).body).toBe('Send');
    drafts.saved('demo', 'note 1', { body: 'Sent' });
    expect([edit({ body: 'Sent' }).body, changes()]).toEqual(['Send', { body: 'Send' }]);
  });

  it('goes out later where it lasts, and tells whether it has', async () => {
    const now = page('ann');
    now.edit().body = 'Mine';
    now.write('Hi');
    const send = vi.fn(() => Promise.resolve());
    const { drafts } = page('ann');
    drafts.sendWith('note ', send);
    await drafts.sendLeft();
    expect(send).toHaveBeenCalledExactlyOnceWith('demo', 'note 1');
    send.mockRejectedValue(new Error('No network'));
    await expect(drafts.sendLeft()).rejects.toThrow('No network');
    await drafts.sendLeft('next');
    const left = () => drafts.changes('demo', 'note 1');
    drafts.saved('demo', 'note 1', { body: 'Min' });
    expect(left()).toEqual({ body: 'Mine' });
    drafts.saved('demo', 'note 1', { body: 'Mine' });
    expect(left()).toEqual({});
  });
});
