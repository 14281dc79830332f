import { inject } from '@app/kit';
import {
  LIST_FIELDS,
  People,
  PeopleModule,
  PeopleVisibility,
} from '@app/data/people/people.models';
import '@app/features/account/login/login.routes';
import { searchSources } from '@app/shared/search/search-sources';
import { eventLayer } from '@app/testing/event-layer';
import { peopleModule, peopleVisibility, person } from '@demo/records';
import '../people-fetcher.service';
import '../people.routes';
import '../people.search';
import './people-module.component';

const LIST = `apps/demo/modules/24/people/peoples/?${LIST_FIELDS}`;
const go = vi.fn();
const tell = vi.fn();

function directory(answers = {}, place = {}) {
  const layer = eventLayer({
    answers,
    fakes: {
      $state: { go, href: () => '/demo/modules/24/people' } as never,
      $txFailures: { tell },
    },
    params: { id: '24' },
    place,
  });
  const [people, settings, visibility] = layer.run(
    () =>
      [inject(People).cache, inject(PeopleModule).cache, inject(PeopleVisibility).cache] as const,
  );
  return { ...layer, people, settings, visibility };
}

beforeEach(() => void go.mockReset());

describe("the list with which a module's people open", () => {
  const ann = { id: 5, first_name: 'Ann' };

  function resolve(answer: unknown, from = 'app.search') {
    const { get, people, settings } = directory({ [LIST]: answer });
    settings.push(peopleModule());
    people.push([person({ id: 7 }), person({ id: 8, show_in_people_modules: false })]);
    const params = { appUrl: 'demo', id: '24' };
    return get('$txPeopleModuleList').resolve({
      from: () => ({ name: from }),
      params: () => params,
      to: () => ({}),
    } as never) as Promise<{ id: number }[] | undefined>;
  }

  it('is the server’s', async () => {
    expect(await resolve([ann])).toEqual([ann]);
  });

  it.each([
    ['does not answer', -1],
    ['answers with something else', {}],
  ])('is made of the known people when the server %s', async (_how, answer) => {
    expect((await resolve(answer))!.map(({ id }) => id)).toEqual([7]);
  });

  it('fails with the server, and has the screen say so where there is none to stay on', async () => {
    await expect(resolve(503)).rejects.toMatchObject({ status: 503 });
    expect(tell).toHaveBeenCalledOnce();
    expect(await resolve(500, '')).toBeUndefined();
  });

  it('sends visitors to sign in where they have to, and back', async () => {
    await resolve(401);
    expect(go).toHaveBeenCalledExactlyOnceWith('app.login', {
      appUrl: 'demo',
      redirect: '/demo/modules/24/people',
      isRefused: true,
    });
  });
});

it('the search over an event finds whom the module lists, and tells what may be seen of them', async () => {
  const answers = { 'apps/demo/modules/24/people/': peopleModule() };
  const { people, run, settle, visibility } = directory(answers);
  people.push([person({ id: 7 }), person({ id: 8, show_in_people_modules: false })]);
  const source = run(() => searchSources.get('people')!());
  const find = () => source.items({ id: 24, app: 'demo' } as never)!;
  expect(find()).toEqual([]);
  await settle();
  const found = find();
  expect(found.map(({ id }) => id)).toEqual([7]);
  expect(source.detail!(found[0]!)).toBe('');
  visibility.push(peopleVisibility({ company: false }));
  expect(source.detail!(found[0]!)).toBe('Engineer');
});

describe("a module's people", () => {
  const list = [
    person({ id: 1, first_name: 'Søren', last_name: 'Doe', job_title: 'Pilot' }),
    person({ id: 2, first_name: 'Bo', last_name: '', company: 'Doe & Sons' }),
  ];
  const open = (people?: object[], place = {}) => {
    const { check, render, settings, visibility } = directory({}, place);
    visibility.push(peopleVisibility());
    const { host, texts } = render(
      '<div tx-analytics><tx-app><tx-people-module people-module-list="people"></tx-people-module></tx-app></div>',
      { people },
    );
    const names = () => texts('.name');
    const fill = () => {
      settings.push(peopleModule());
      check();
    };
    return { check, fill, host, names };
  };

  it('show once their settings are there, and are found by name, job or company', () => {
    vi.useFakeTimers();
    const place = {};
    const { check, fill, host, names } = open(list, place);
    expect(names()).toEqual([]);
    fill();
    const field = host.querySelector('input')!;
    const search = (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      vi.advanceTimersByTime(250);
      check();
      return names();
    };
    expect(['SOREN D', 'doe', 'pilot', 'x', ''].map(search)).toEqual([
      ['Søren Doe'],
      ['Søren Doe', 'Bo'],
      ['Søren Doe'],
      [],
      ['Søren Doe', 'Bo'],
    ]);
    search('bo');
    vi.useRealTimers();
    // On the way back from Bo.
    const again = open(list, place);
    again.fill();
    expect(again.names()).toEqual(['Bo']);
  });

  it.each([
    ['nobody', [], 'No results'],
    ['no answer', undefined, 'RETRY'],
  ])('leave no screen empty: %s', (_what, people, text) => {
    const { fill, host } = open(people);
    fill();
    expect(host.textContent!.trim()).toContain(text);
    expect(host.querySelector('tx-search')).toBeNull();
  });
});
