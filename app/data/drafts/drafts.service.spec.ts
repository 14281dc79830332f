import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { DraftsService } from './drafts.service';

const NOTE = { fields: ['title', 'body'], isLasting: true };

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
    edit: (record: object) =>
      drafts.edit('demo', 'note 1', { title: '', body: '', ...record }, NOTE),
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
    ['a day old', () => vi.setSystemTime(Date.now() + 86_400_001)],
  ])('is gone once it is %s', (_what, end) => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const now = page('ann');
    now.write('Hi');
    end(now);
    now.check();
    expect([now.draft().text, page('ann').draft().text]).toEqual(['', '']);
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

  it('stays in a record whose other fields follow the server', () => {
    const now = page('ann');
    now.edit({ title: 'A', body: 'Old' });
    Object.assign(now.edit({ title: 'A', body: 'Old' }), { body: 'Typed' });
    now.check();
    expect(now.edit({ title: 'B', body: 'Newer' })).toMatchObject({ title: 'B', body: 'Typed' });
    // The device's copy of a record may hold what was typed.
    const later = page('ann');
    later.edit({ title: 'B', body: 'Typed' }).title = 'Mine';
    later.check();
    expect(page('ann').edit({ title: 'B', body: 'Old' })).toEqual({ title: 'Mine', body: 'Typed' });
    expect(later.edit({ title: 'C', body: 'Newer' })).toMatchObject({ body: 'Typed' });
    // The answer to a save was lost: the next list tells that the server has it.
    later.drafts.saved('demo', 'note 1', { title: 'Mine', body: 'Typed' });
    expect(later.edit({ body: 'From elsewhere' }).body).toBe('From elsewhere');
  });
});
