import { inject } from '@app/kit';
import { OwnPersonService } from '@app/features/account/profile';
import { eventLayer } from '@app/testing/event-layer';
import { person, session } from '@demo/records';
import { PersonalAgendaService } from './personal-agenda.service';
import { Session } from './sessions.models';

describe('the sessions that an attendee follows', () => {
  const profile = (...personal_agenda: number[]) => person({ id: 5, personal_agenda });
  let held: ReturnType<typeof profile> | undefined;
  /** Settles the latest request. */
  let answer: (body?: object) => Promise<void>;
  let layer: ReturnType<typeof eventLayer>;
  let agenda: PersonalAgendaService;
  let followed: number[];
  const post = vi.fn(
    (_url: string) =>
      new Promise((resolve, reject) => {
        answer = async (data) => {
          if (data) resolve({ data });
          else reject(new Error('lost'));
          await vi.advanceTimersByTimeAsync(1);
          layer.check();
        };
      }),
  );

  const ready = vi.spyOn(OwnPersonService.prototype, 'ready');

  beforeEach(async () => {
    vi.useFakeTimers();
    post.mockClear();
    held = profile(11);
    layer = eventLayer({
      fakes: {
        $http: { post } as never,
      },
      me: () => held,
    });
    agenda = layer.run(() => inject(PersonalAgendaService));
    layer.run(() => inject(Session)).cache.push([session({ id: 11 }), session({ id: 12 })]);
    agenda.personalAgendaSessions$.subscribe((list) => (followed = list.map(({ id }) => id)));
    await vi.advanceTimersByTimeAsync(1);
  });
  afterEach(() => void vi.useRealTimers());

  it('are followed and left with one request each, without reading the profile again', async () => {
    expect(followed).toEqual([11]);
    const added = agenda.togglePersonalAgenda(12);
    await answer({ id: 12, remaining_places: 3 });
    expect(await added).toEqual({ id: 12, remaining_places: 3 });
    expect(followed).toEqual([11, 12]);
    held!.personal_agenda.push(11);
    void agenda.togglePersonalAgenda(11);
    await answer({ id: 11 });
    expect(followed).toEqual([12]);
    expect(post.mock.calls.map(([url]) => url)).toEqual([
      'https://api.test/apps/demo/sessions/12/subscribe/',
      'https://api.test/apps/demo/sessions/11/unsubscribe/',
    ]);
  });

  it.each([
    ['are those that the server has', [11, 12], undefined],
    ['stay as they were', [11], new Error('lost')],
    ['do not wait for a profile that hangs', undefined, new Error('lost')],
  ])('%s after an answer was lost', async (_name, ids, expected) => {
    const load = vi.spyOn(OwnPersonService.prototype, 'load');
    load.mockImplementation(async () => {
      await (ids ? Promise.resolve() : new Promise(() => undefined));
      return (held = profile(...ids!)) as never;
    });
    const outcome = agenda.togglePersonalAgenda(12).catch((failure: unknown) => failure);
    await answer();
    await vi.advanceTimersByTimeAsync(5000);
    expect(await outcome).toEqual(expected);
    expect(followed).toEqual(ids ?? [11]);
  });

  it.each([
    ['who signed out', () => undefined, undefined],
    ['of another event', () => ({ ...profile(1), app: 'other' }), [1]],
    ['whose profile was read again', () => profile(11, 13), [11, 13, 12]],
  ])('are noted on the person at hand, not on one %s', async (_name, next, ids) => {
    void agenda.togglePersonalAgenda(12);
    held = next();
    await answer({ id: 12 });
    expect(held?.personal_agenda).toEqual(ids);
  });

  it.each([
    [11, 0],
    [12, 1],
  ])(
    'are known once the profile is read: a tap on %i then sends %i requests',
    async (id, count) => {
      const late = held;
      held = undefined;
      layer.check();
      expect(followed).toEqual([]);
      expect(agenda.isInPersonalAgenda(11)).toBe(false);
      ready.mockImplementation(async () => void (held = late) as never);
      void agenda.togglePersonalAgenda(id);
      await vi.advanceTimersByTimeAsync(1);
      layer.check();
      expect(post).toHaveBeenCalledTimes(count);
      expect(agenda.isInPersonalAgenda(11)).toBe(true);
    },
  );

  it('cannot be followed without a profile', async () => {
    held = undefined;
    ready.mockResolvedValue(undefined);
    const refused = expect(agenda.togglePersonalAgenda(11)).rejects.toThrow(
      'No person has been loaded',
    );
    await vi.advanceTimersByTimeAsync(1);
    layer.check();
    await refused;
    expect(post).not.toHaveBeenCalled();
  });
});
