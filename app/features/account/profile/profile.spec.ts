import { TestBed } from '@angular/core/testing';
import { angular, inject, PolyfillService } from '@app/kit';
import { $txCustomFieldValue } from '@app/data/custom-fields/custom-fields.models';
import { SocialInfo } from '@app/data/people/people.models';
import '@app/data/identity';
import { eventLayer } from '@app/testing/event-layer';
import { later } from '@app/testing/network';
import { errorsModule } from '@app/shell/errors/errors.module';
import { app } from '@demo/records/event';
import { person, socialInfo } from '@demo/records/people';
import { OwnPersonService } from './own-person.service';
import type { ProfileEditComponent } from './profile-edit/profile-edit.component';
import { ProfileService } from './profile.service';
import './screens';

const PROFILE = 'apps/demo/edit-profile/';
const FIELDS = 'apps/demo/custom-fields/';
const others = { 'apps/demo/peoples/5/': person() };

const isChange = (line: string) => /^[A-Z]+ /.test(line);

type Page = ReturnType<typeof start>;

function start(answers: Record<string, unknown>, social?: object[], modules?: string[]) {
  const toasts: string[] = [];
  const toast = async (text: unknown) => void toasts.push(`${text}`);
  const params = { appUrl: 'demo' };
  const layer = eventLayer({
    answers,
    modules,
    params,
    fakes: {
      $state: { params: params as never },
      $txAuthToken: undefined,
      $txToast: { notify: toast, success: toast, error: toast },
      $txFailures: {
        tell: () => void toasts.push('told'),
        tellOfAnswer: (_answer, isQuiet, isRepeated) =>
          void (isQuiet || isRepeated || toasts.push('told')),
      },
      $txPeopleService: {
        fetchSocialInfo: async () => {
          if (!social) throw new Error('offline');
          layer.run(() => inject(SocialInfo)).cache.push(social);
        },
      } as never,
      $ImageCropperDialog: {},
      uploadService: {} as never,
      $txDialog: {},
      $txPasswordPromptDialog: {},
    },
    frame: { getApp: () => app({ can_chat: false }) },
  });
  const signIn = (username: string) =>
    layer.get('$txAuthToken').setData({ token: 't', user: { username } } as never);
  signIn('ann');
  return { ...layer, params, signIn, toasts };
}

async function openProfile(given: Record<string, unknown>, social?: object[]) {
  const answers = { [PROFILE]: person() as unknown, ...given };
  const page = start(answers, social);
  const { host } = page.render('<tx-app><tx-profile-edit></tx-profile-edit></tx-app>');
  const field = (name: string) => host.querySelector<HTMLInputElement>(`input[name="${name}"]`)!;
  await vi.waitFor(() => {
    page.check();
    expect(field('first_name').value).toBe('Ann');
  });
  await page.settle();
  const screen = angular
    .element(host.querySelector('tx-profile-edit')!)
    .controller('txProfileEdit') as ProfileEditComponent;
  return {
    ...page,
    answers,
    field,
    screen,
    host,
    write(name: string, text: string) {
      field(name).value = text;
      field(name).dispatchEvent(new Event('change'));
    },
    async save() {
      page.sent.length = page.toasts.length = 0;
      host.querySelector('form')!.dispatchEvent(new Event('submit'));
      await vi.waitFor(() => expect(screen.isSaving()).toBe(false));
    },
  };
}

describe('editing the profile', () => {
  it('saves the person, the links and the organiser’s fields together, then what others see', async () => {
    const values = 'apps/demo/custom-fields/f-1/values/';
    const page = await openProfile(
      {
        ...others,
        'apps/demo/social-info/': {
          ...socialInfo({ uuid: 's-2', site: 'instagram', info: 'ann.lee' }),
          results: [socialInfo({ uuid: 's-8', profile: 6, site: 'instagram' })],
        },
        'apps/demo/social-info/s-1/': {},
        'apps/demo/social-info/s-2/': {},
        [FIELDS]: [{ uuid: 'f-1' }],
        [values]: { uuid: 'v-1', custom_field: 'f-1', value: 'Tea' },
        'apps/demo/custom-values/?content_type=people&object_id=5': [],
        'apps/demo/custom-values/v-1/': { uuid: 'v-1', custom_field: 'f-1', value: 'Tea' },
      },
      [socialInfo(), socialInfo({ uuid: 's-9', profile: 6 })],
    );
    expect(page.field('twitter').value).toBe('ann');
    page.write('first_name', 'Anna');
    page.write('twitter', '');
    page.write('instagram', 'ann.lee');
    page.write('youtube', 'x');
    page.write('youtube', '');
    const Value = page.run(() => inject($txCustomFieldValue));
    const writeField = (value: string) =>
      page.screen.onChangedCustomFieldValue(new Value({ custom_field: 'f-1', value }));
    writeField('T');
    writeField('Tea');
    const token = page.get('$txAuthToken');
    expect(token.getPerson()).toMatchObject({ first_name: 'Ann', personal_agenda: [] });

    const saving = page.save();
    // A star that is tapped meanwhile.
    token.getPerson()!.personal_agenda = [12];
    await saving;
    expect(token.getPerson()).toMatchObject({ first_name: 'Anna', personal_agenda: [12] });
    expect(page.sent.slice(0, -1).filter(isChange).sort()).toEqual([
      'DELETE apps/demo/social-info/s-1/',
      `PATCH ${PROFILE}`,
      `POST ${values}`,
      'POST apps/demo/social-info/',
    ]);
    expect(page.sent.at(-1)).toBe('apps/demo/peoples/5/');
    expect(page.toasts).toEqual(['Updating profile', 'Profile updated!']);
    expect(page.bodyOf(PROFILE)).toMatchObject({ id: 5, first_name: 'Anna', last_name: 'Lee' });
    expect(page.bodyOf(values)).toMatchObject({ app: 'demo', object_id: '5', value: 'Tea' });
    expect(page.bodyOf('apps/demo/social-info/')).toMatchObject({ profile: 5, info: 'ann.lee' });
    const known = page.run(() => inject(SocialInfo)).cache.query();
    expect(known.map(({ uuid }) => uuid)).toEqual(['s-9', 's-2']);

    writeField('Milk');
    page.write('instagram', 'ann');
    await page.save();
    expect(page.sent.filter(isChange).sort()).toEqual([
      'PATCH apps/demo/custom-values/v-1/',
      'PATCH apps/demo/social-info/s-2/',
    ]);
  });

  it('keeps what was typed, and says nothing of success, when a part was not saved', async () => {
    const page = await openProfile({ ...others, 'apps/demo/social-info/': Promise.reject() }, []);
    page.write('first_name', 'Anna');
    page.write('snapchat', 'ann');
    page.answers[PROFILE] = later(person());
    await page.screen.onSubmit();
    expect(page.sent, 'nothing is on its way any more').toContain(`PATCH ${PROFILE}`);
    expect(page.toasts).toEqual(['Updating profile', 'told']);
    expect([page.field('first_name').value, page.field('snapchat').value]).toEqual(['Anna', 'ann']);
  });

  it.each([
    ['waits for a new picture', true, 'https://files.test/new.png'],
    ['is not saved without one that was lost', false, undefined],
  ])('%s', async (_what, hasCome, address) => {
    const page = await openProfile(others, []);
    page.screen.picture = Promise.resolve().then(() => {
      if (hasCome) page.screen.person!.app_picture = address!;
      return hasCome;
    });
    await page.save();
    const saved = hasCome && page.bodyOf(PROFILE);
    expect(saved).toEqual(hasCome && expect.objectContaining({ app_picture: address }));
    expect(page.toasts.includes('Profile updated!')).toBe(hasCome);
  });

  it.each<[string, (page: Page) => void]>([
    ['is a day old', () => void vi.setSystemTime(Date.now() + 86_400_001)],
    ['was left for another event', ({ params }) => void (params.appUrl = 'next')],
  ])('sends what the form shows, also where it %s', async (_what, happen) => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const page = await openProfile(others, []);
    page.write('first_name', 'Anna');
    page.check();
    happen(page);
    page.check();
    await page.save();
    vi.useRealTimers();
    expect(page.bodyOf(PROFILE)).toMatchObject({ first_name: 'Anna' });
  });

  it('is saved without what was typed into a field that organisers have removed since', async () => {
    const values = 'apps/demo/custom-values/?content_type=people&object_id=5';
    const page = await openProfile({ [values]: [], [FIELDS]: [] }, []);
    const Value = page.run(() => inject($txCustomFieldValue));
    page.screen.onChangedCustomFieldValue(new Value({ custom_field: 'f-1', value: 'Tea' }));
    await page.save();
    expect(page.toasts).toContain('Profile updated!');
    expect([page.sent.filter(isChange), page.screen.hasChanges()]).toEqual([[], false]);
  });

  it('can be saved while anything is changed, and only then', async () => {
    const page = await openProfile(others, []);
    const Value = page.run(() => inject($txCustomFieldValue));
    const writeField = (value: string) =>
      page.screen.onChangedCustomFieldValue(new Value({ custom_field: 'f-1', value }));
    const canSave = () => {
      page.check();
      return !page.host.querySelector<HTMLButtonElement>('tx-profile-edit-save button')!.disabled;
    };
    for (const [change, undo] of [
      [() => page.write('first_name', 'Anna'), () => page.write('first_name', 'Ann')],
      [() => page.write('youtube', 'x'), () => page.write('youtube', '')],
      [() => writeField('Tea'), () => writeField('')],
      [
        () => (page.screen.picture = Promise.resolve(true)),
        () => (page.screen.picture = undefined),
      ],
    ] as const) {
      expect(canSave()).toBe(false);
      change();
      expect(canSave()).toBe(true);
      undo();
    }
    expect(canSave()).toBe(false);
  });

  it('is saved for nobody who has signed in meanwhile', async () => {
    const page = await openProfile(others, []);
    page.write('first_name', 'Anna');
    Object.defineProperty(page.answers, PROFILE, {
      get: () => (page.signIn('bob'), person({ id: 6 })),
    });
    await page.save();
    expect(page.sent.filter(isChange)).toEqual([]);
  });

  it('is told to have failed where reading the record hangs, and saved with the next tap', async () => {
    onTestFinished(() => void vi.useRealTimers());
    const page = await openProfile(others, []);
    page.write('first_name', 'Anna');
    page.answers[PROFILE] = new Promise(() => undefined);
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const saving = page.screen.onSubmit();
    await vi.advanceTimersByTimeAsync(30_000);
    await saving;
    vi.useRealTimers();
    expect(page.toasts).toEqual(['Updating profile', 'told']);
    page.answers[PROFILE] = person();
    await page.save();
    expect(page.sent.filter(isChange)).toEqual([`PATCH ${PROFILE}`]);
  });

  it('shows a text about the person without its markup, and keeps that while it is not edited', async () => {
    const about = '<p>Kerbs &amp;\n  paint.</p><p>Ask <b>her</b>.</p>';
    const page = await openProfile({ ...others, [PROFILE]: person({ about }) }, []);
    const text = page.host.querySelector('textarea')!;
    expect(text.value).toBe('Kerbs & paint.\nAsk her.');
    page.write('first_name', 'Anna');
    for (const typed of ['Kerbs', text.value]) {
      text.value = typed;
      text.dispatchEvent(new Event('change'));
    }
    await page.save();
    expect(page.bodyOf(PROFILE)).toMatchObject({ about });
    text.value = 'I <3 kerbs\n& paint';
    text.dispatchEvent(new Event('change'));
    await page.save();
    expect(page.bodyOf(PROFILE)).toMatchObject({ about: 'I &lt;3 kerbs<br>&amp; paint' });
    expect(text.value).toBe('I <3 kerbs\n& paint');
  });

  it('says that it could not be read', async () => {
    const page = start({});
    const { host } = page.render('<tx-app><tx-profile-edit></tx-profile-edit></tx-app>');
    await vi.waitFor(() => {
      page.check();
      expect(host.querySelector('[role=alert]')?.textContent).toContain('try again');
    });
  });

  it('leaves the links out until it knows which are stored', async () => {
    const page = await openProfile(others);
    expect(page.field('twitter').closest('fieldset')!.disabled).toBe(true);
    page.write('first_name', 'Anna');
    await page.save();
    expect(page.sent.filter(isChange)).toEqual([`PATCH ${PROFILE}`]);
  });

  it.each([
    ['first_name', '', 'This is required'],
    ['company', 'é'.repeat(257), 'This is too long'],
    ['website', 'example.com', 'URL Must start with http/https'],
  ])('does not save %s when it is wrong', async (name, text, message) => {
    const page = await openProfile(others, []);
    page.write(name, text);
    page.field(name).dispatchEvent(new Event('blur'));
    await page.settle();
    expect(page.field(name).closest('label')!.textContent).toContain(message);
    document.body.replaceChildren(page.host);
    await page.save();
    expect(page.sent).toEqual([]);
    expect(document.activeElement).toBe(page.field(name));
    expect(page.screen.person).toMatchObject({ [name]: text });
  });
});

it('notes on the signed-in person which alerts are archived', () => {
  const page = start({});
  const polyfill = { get: page.get };
  TestBed.configureTestingModule({ providers: [{ provide: PolyfillService, useValue: polyfill }] });
  const service = TestBed.inject(ProfileService);
  service.pushArchivedAlert(1); // nobody is known yet
  const me = person({ archived_alerts: [1, 2] });
  page.get('$txAuthToken').setPerson(me as never);
  service.pushArchivedAlert(3);
  service.pushArchivedAlert(3);
  service.removeArchivedAlert(1);
  expect(me.archived_alerts).toEqual([2, 3]);
});

describe('the signed-in person', () => {
  beforeEach(() => localStorage.clear());

  const follow = (page: Page) => page.run(() => inject(OwnPersonService)).follow();
  const held = (page: Page) => page.get('$txAuthToken').getPerson()?.first_name;

  it('is that of the event on show, and nobody while it is not known', async () => {
    const page = start({ [PROFILE]: person() });
    await follow(page);
    expect(held(page)).toBe('Ann');
    page.params.appUrl = 'next';
    const reading = follow(page);
    expect(held(page)).toBeUndefined();
    await reading.catch(() => undefined);
    page.params.appUrl = 'demo';
    await follow(page);
    page.get('$txAuthToken').clear();
    await follow(page);
    expect(held(page)).toBeUndefined();
  });

  it('is not replaced by an answer for somebody who has signed out', async () => {
    let answer!: (person: object) => void;
    const page = start({ [PROFILE]: new Promise((resolve) => (answer = resolve)) });
    const reading = follow(page);
    page.signIn('bob');
    answer(person());
    await reading;
    expect(held(page)).toBeUndefined();
  });

  it.each([
    ['until the server answers', () => undefined, 'Ann'],
    ['not for another event', ({ params }: Page) => (params.appUrl = 'next'), undefined],
    ['not for another user', ({ signIn }: Page) => signIn('bob'), undefined],
    ['not after signing out', ({ get }: Page) => get('$txAuthToken').clear(), undefined],
  ])('is known from the device %s', async (_name, change, known) => {
    await follow(start({ [PROFILE]: person() }));
    const page = start({ [PROFILE]: new Promise(() => undefined) });
    change(page);
    follow(page).catch(() => undefined);
    expect(held(page)).toBe(known);
  });

  it('keeps what is tapped while the answer is on its way', async () => {
    await follow(start({ [PROFILE]: person({ personal_agenda: [11] }) }));
    const page = start({ [PROFILE]: later(person({ title: 'Sir' })) });
    const reading = follow(page);
    const token = page.get('$txAuthToken');
    const known = token.getPerson()!;
    known.personal_agenda = [11, 12];
    token.setPerson(known);
    await reading;
    expect(token.getPerson()).toMatchObject({ title: 'Sir', personal_agenda: [11, 12] });
  });

  it('lets nobody who has tapped wait for an answer that hangs', async () => {
    vi.useFakeTimers();
    const own = start({ [PROFILE]: new Promise(() => undefined) }).run(() =>
      inject(OwnPersonService),
    );
    const ready = expect(own.ready()).rejects.toThrow();
    await vi.advanceTimersByTimeAsync(10_000);
    await ready;
    vi.useRealTimers();
  });

  it('is asked for again after a failure, and a further one is not told', async () => {
    vi.spyOn(Math, 'random').mockReturnValue(0);
    const answers: Record<string, unknown> = {};
    const page = start(answers, undefined, [errorsModule.name]);
    const own = page.run(() => inject(OwnPersonService));
    await expect(own.follow()).rejects.toMatchObject({ status: 500 });
    for (const answer of [500, person(), person()]) {
      expect(own.hasFailed).toBe(!held(page));
      answers[PROFILE] = answer;
      window.dispatchEvent(new Event('online'));
      await page.settle();
    }
    expect([held(page), page.toasts]).toEqual(['Ann', ['told']]);
    expect(page.sent).toHaveLength(3);
  });
});
