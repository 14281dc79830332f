import { NEVER } from 'rxjs';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { inject } from '@app/kit';
import '@app/shell/errors/failures.service';
import { eventLayer } from '@app/testing/event-layer';
import { note as record } from '@demo/records';
import { bothTexts } from './both-texts';
import { $txNote, type Note, type NoteRecord } from './notes.models';
import './note/note.component';
import './notes.routes';
import { NotesService } from './notes.service';
import './user-notes/note-actions.component';
import './user-notes/notes-list.component';

const LIST = 'apps/demo/users/ann/notes/';

/** Ann's notes, and one of Ben's that was told to every page. */
function notes(answers: Record<string, unknown> = {}) {
  const told: string[] = [];
  const tell = async (text: unknown) => void told.push(text as string);
  const confirm = vi.fn(() => Promise.resolve());
  const layer = eventLayer({
    answers,
    fakes: {
      $txDialog: { confirm: confirm as never },
      $txToast: { error: tell, notify: tell, success: tell },
      mediaService: { loading$: NEVER } as never,
    },
    frame: { getApp: () => ({ timezone: 'America/New_York' }) },
    me: () => ({ user: 'ann' }),
  });
  const { cache } = layer.run(() => inject($txNote));
  const onSession = {
    title: null,
    content_type: 'session' as const,
    object_id: 11,
    content_object: {
      id: 11,
      agenda: 20,
      title: 'Rain',
      start: '2027-05-05T13:00:00Z',
      end: '2027-05-05T14:30:00Z',
    },
    created: '2027-05-01T09:00:00Z',
  };
  cache.push([
    record({ id: 1, images: ['/old.png'] }),
    record({ id: 2, ...onSession }),
    record({ id: 3, user: 'ben' }),
  ]);
  const service = layer.run(() => inject(NotesService));
  return {
    ...layer,
    cache,
    confirm,
    service,
    told,
    /** What the attendee writes into. */
    form: () => service.edit(service.getNote(1)!),
  };
}

/** A server that has Ann's first note, with what other devices have saved of it. */
function saved(theirs: Partial<NoteRecord> = {}) {
  const path = `${LIST}1/`;
  const page = notes({
    get [path]() {
      return { ...record({ id: 1, ...theirs }), ...page.bodyOf(path) };
    },
  });
  return { ...page, stored: () => page.bodyOf<NoteRecord | undefined>(path) };
}

const idsOf = (list: readonly Note[]) => list.map(({ id }) => id);

describe("an attendee's notes", () => {
  it("are nobody else's, also by their id", () => {
    const { service } = notes();
    expect(idsOf(service.getNotes('demo'))).toEqual([1, 2]);
    expect([service.getNote(1)?.id, service.getNote(3)]).toEqual([1, undefined]);
  });

  it('are saved with what was written here and on another device', async () => {
    const { cache, form, sent, service, stored } = saved({
      title: 'Theirs',
      body: 'Theirs',
      images: ['/old.png', '/theirs.png'],
    });
    Object.assign(form(), { body: 'Mine', images: ['/mine.png'] });
    expect(cache.single(1)!.body).toBe('');
    const saving = service.save(form());
    await vi.waitFor(() => expect(sent).toContain(`PATCH ${LIST}1/`));
    form().body += ', later';
    await saving;
    const both = { title: 'Theirs', images: ['/theirs.png', '/mine.png'], body: 'Theirs\n\nMine' };
    expect(stored()).toMatchObject(both);
    expect(form()).toMatchObject({ ...both, body: 'Theirs\n\nMine, later' });
    await Promise.all([service.save(form()), service.save(form())]);
    expect(stored()).toMatchObject({ body: 'Theirs\n\nMine, later' });
    await service.save(form());
    expect(sent).toHaveLength(4);
  });

  it('have their own text once, though the answer to it was lost', async () => {
    const path = `${LIST}1/`;
    const losses = [true];
    const { bodyOf, form, sent, service } = notes({
      get [path]() {
        const isLost = sent.at(-1) !== path && losses.pop();
        return isLost ? Promise.reject() : { ...record({ id: 1 }), ...bodyOf<object>(path) };
      },
    });
    form().body = 'Mine';
    await expect(service.save(form())).rejects.toMatchObject({ status: 500 });
    form().body = 'My own';
    await service.save(form());
    expect(bodyOf(path)).toMatchObject({ body: 'My own' });
  });

  it('are saved without a title that is none, which stays in its field', async () => {
    const { form, service, stored } = saved();
    for (const title of ['', 'x'.repeat(129)]) {
      Object.assign(form(), { title, body: `${title}New` });
      expect(service.canSave(form())).toBe(false);
      await service.save(form());
      expect(stored()).toMatchObject({ title: 'To do', body: `${title}New` });
      expect(form().title).toBe(title);
    }
    expect(service.canSave(service.getNote(2)!)).toBe(true);
  });

  it('are saved when their field or their screen is left, a new one once', async () => {
    const made = record({ id: 4, title: 'New' });
    const answers = { [`${LIST}1/`]: record({ id: 1 }), [LIST]: made };
    const { render, sent, settle } = notes(answers);
    const open = async (id: number) => {
      const page = render('<tx-app><tx-note note-id="id"></tx-note></tx-app>', { id });
      await settle();
      return { ...page, title: page.host.querySelector('input')! };
    };
    const writes = () => sent.filter((line) => / /.test(line));
    const write = async (title: HTMLInputElement, text: string) => {
      title.value = text;
      title.dispatchEvent(new Event('change'));
      title.dispatchEvent(new Event('focusout', { bubbles: true }));
      await settle();
    };
    await write((await open(1)).title, 'Later');
    expect(writes()).toEqual([`PATCH ${LIST}1/`]);
    const { scope, title } = await open(NaN);
    await write(title, 'New');
    expect(writes()).toHaveLength(1);
    scope.$destroy();
    await settle();
    expect(writes().slice(1)).toEqual([`POST ${LIST}`]);
    expect((await open(NaN)).title.value).toBe('');
  });

  const PROBLEM = expect.stringContaining('There was a problem');

  it.each<['nothing' | 'Save' | 'back' | 'the page’s end', number, unknown[]]>([
    ['nothing', 1, [PROBLEM]],
    ['Save', 1, ['Note has been saved']],
    ['Save', 2, [PROBLEM]],
    ['back', 1, []],
    ['back', 2, [PROBLEM]],
    ['the page’s end', 1, []],
  ])('say once what is true in the end: %s after a field, %i failures', async (...given) => {
    const [next, failures, words] = given;
    vi.useFakeTimers({ shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());
    const path = `${LIST}1/`;
    const { bodyOf, render, sent, service, settle, told } = notes({
      get [path]() {
        if (sent.at(-1) === path) return record({ id: 1 });
        const writes = sent.filter((line) => line !== path).length;
        return writes > failures ? bodyOf(path) : 500;
      },
    });
    const { host, scope } = render('<tx-app><tx-note note-id="1"></tx-note></tx-app>');
    await settle();
    const leave = (part: string) =>
      host.querySelector(part)!.dispatchEvent(new Event('focusout', { bubbles: true }));
    const text = host.querySelector('textarea')!;
    text.value = 'Mine';
    text.dispatchEvent(new Event('change'));
    leave('textarea');
    // The first failure comes before the next press ends.
    await vi.waitFor(() => expect(sent).toContain(`PATCH ${path}`));
    await settle();
    if (next === 'Save') {
      host.querySelector('form')!.dispatchEvent(new Event('submit'));
      leave('[type=submit]');
    } else if (next === 'back') scope.$destroy();
    else if (next === 'the page’s end') await service.saveLeft('demo', 'note 1');
    await settle();
    await vi.advanceTimersByTimeAsync(1000);
    const isUnsaved = service.isUnsaved({ app: 'demo', id: 1 });
    expect([told, isUnsaved]).toEqual([words, words.includes(PROBLEM)]);
  });

  it('are mailed only when the server has all that was written', async () => {
    const { sent, service } = notes();
    const error = new Error('No network');
    const sendLeft = vi.spyOn(DraftsService.prototype, 'sendLeft').mockRejectedValueOnce(error);
    await expect(service.email('demo')).rejects.toThrow('No network');
    expect([sent, sendLeft.mock.calls]).toEqual([[], [['demo']]]);
  });

  it('let nobody wait who opens one while the list of them hangs', async () => {
    onTestFinished(() => void vi.useRealTimers());
    vi.useFakeTimers();
    const { service } = notes({ [LIST]: new Promise(() => undefined) });
    const opened = expect(service.openForSession('demo', { id: 12 })).rejects.toThrow();
    await vi.advanceTimersByTimeAsync(30_000);
    await opened;
  });

  it('are not told as saved where the login has ended meanwhile', async () => {
    const { form, run, service } = notes({ [`${LIST}1/`]: 401 });
    const note = form();
    note.body = 'Late';
    const token = run(() => inject('$txAuthToken'));
    const [left, saved] = [service.save(note), service.save(note)];
    left.catch(() => (token.getUsername = () => undefined));
    await expect(saved).rejects.toMatchObject({ status: 401 });
    // Another request may have ended it.
    token.getUsername = () => 'ann';
    const alone = service.save(note);
    token.getUsername = () => undefined;
    await expect(alone).rejects.toMatchObject({ status: 401 });
  });

  it('take along what was written, where another device has deleted them, and not where the event is gone', async () => {
    for (const [id, list, kept] of [
      [1, 404, { body: 'Late' }],
      [1, [record({ id: 1 })], { body: 'Late' }],
      [1, [], {}],
      // One that is still to be made is in no list.
      [undefined, [], { body: 'Late' }],
    ] as const) {
      const { sent, service } = notes({
        [`${LIST}1/`]: 404,
        get [LIST]() {
          return sent.at(-1) === LIST ? list : 404;
        },
      });
      service.edit(record({ id }) as Note).body = 'Late';
      await service.saveLeft('demo', `note ${id}`).catch(() => undefined);
      expect(service.getChanges({ app: 'demo', id: id! })).toEqual(kept);
    }
  });

  it('do not come back with a list that was asked for before they were deleted', async () => {
    let answer!: (list: object[]) => void;
    const answers = [new Promise((resolve) => (answer = resolve)), {}];
    const { sent, service } = notes({
      get [LIST]() {
        return answers.shift();
      },
    });
    const fetching = service.fetchNotes('demo');
    await service.delete('demo', [1]);
    answer([record({ id: 1 }), record({ id: 2 })]);
    await fetching;
    expect(sent).toEqual([LIST, `DELETE ${LIST}`]);
    expect(idsOf(service.getNotes('demo'))).toEqual([2]);
  });
});

it.each([
  ['Old', 'Old, mine', 'Old\nTheirs', 'Old\nTheirs, mine'],
  ['One two three', 'One 2 three', 'One two three four', 'One 2 three four'],
  ['One two three', 'One two 3', 'Zero one two three', 'Zero one two 3'],
  ['One', 'Mine', 'Theirs', 'Theirs / Mine'],
  ['', 'Mine', 'Theirs', 'Theirs / Mine'],
  ['Old', 'Old, mine', 'Old, ', 'Old, mine'],
  ['Old', 'Old, mine', '', 'Old, mine'],
  ['Old', null, 'Theirs', 'Theirs'],
])('"%s", changed into "%s" here and "%s" there, becomes "%s"', (before, own, latest, both) => {
  expect(bothTexts(' / ')(before, own, latest)).toBe(both);
});

describe('the list of notes', () => {
  const both = `<tx-app>
    <tx-notes-list notes="all()" ng-model="now.selected" allow-selection="now.isDelete"></tx-notes-list>
    <tx-note-actions is-delete="now.isDelete" ng-model="now.selected" is-notes="true"></tx-note-actions>
  </tx-app>`;

  function list(answers?: Record<string, unknown>) {
    const given = notes(answers);
    const now = { selected: [] as number[], isDelete: true };
    const { host, texts } = given.render(both, { all: () => given.service.getNotes('demo'), now });
    given.check();
    const rows = () => [...host.querySelectorAll<HTMLElement>('tx-notes-list-item button')];
    const press = async (name: string) => {
      const buttons = [...host.querySelectorAll('button')];
      buttons.find(({ textContent }) => textContent === name)!.click();
      await given.settle();
    };
    return { ...given, now, press, rows, texts };
  }

  it("names a session's time in the event's zone, the oldest note first", () => {
    expect(list().texts('tx-notes-list-item button')).toEqual([
      'Rain May 05 / 9:00 AM - 10:30 AM',
      'To do',
    ]);
  });

  it('has a title as it was written, and says so while the server lacks it', () => {
    const { check, form, service, texts } = list({ [`${LIST}1/`]: new Promise(() => undefined) });
    const last = () => texts('tx-notes-list-item button')[1];
    form().title = 'Later';
    check();
    expect(last()).toMatch(/^Later .*problem/);
    void service.save(form());
    check();
    expect(last()).toBe('Later');
  });

  it('deletes the selected ones, or all', async () => {
    const { bodyOf, check, now, press, rows, service } = list({ [LIST]: {} });
    rows()[1]!.click();
    await press('Delete Selected');
    expect([bodyOf(LIST), idsOf(service.getNotes('demo'))]).toEqual([[1], [2]]);
    expect(now).toEqual({ isDelete: false, selected: [] });
    now.isDelete = true;
    check();
    await press('Delete all');
    expect([bodyOf(LIST), service.getNotes('demo')]).toEqual([[2], []]);
  });

  it('keeps all of them, and the selection, when the server does not delete', async () => {
    const { now, press, rows, told } = list({ [LIST]: 503 });
    rows()[0]!.click();
    await press('Delete Selected');
    expect([rows().length, now]).toEqual([2, { isDelete: true, selected: [2] }]);
    expect(told).not.toContain('Deleted');
  });
});
