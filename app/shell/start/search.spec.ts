import 'fake-indexeddb/auto';
import { firstValueFrom } from 'rxjs';
import { inject } from '@app/kit';
import { ModelInjectorService, type Bundle } from '@app/data/loading/model-injector.service';
import { SearchService } from '@app/shared/search/search.service';
import type { ModuleType } from '@app/shell/modules/modules.models';
import { Company } from '@app/features/directory/companies/companies.models';
import { eventLayer } from '@app/testing/event-layer';
import * as records from '@demo/records';
import '@app/shared/navigation/navigation.service';
import '@app/shared/shared.module';
import './features';
import './search.screens';

const went: unknown[] = [];

/** An event with these records beside one module, whose id is 10. */
function event(type: ModuleType, bundle: Bundle) {
  const layer = eventLayer({
    fakes: {
      $state: {
        go: (...to: unknown[]) => went.push(to) as never,
        current: {},
        params: {} as never,
      },
      $transitions: { onStart: () => () => true },
      $txActionsService: { onClickAction: (actions) => went.push(actions) },
      $txDialog: {},
    },
  });
  went.length = 0;
  const shown = {
    module: records.module({ id: 10, type, name: 'Found here' }),
    companyfieldvisibility: records.companyVisibility({ address: false }),
    peoplevisibility: records.peopleVisibility({ about: false, last_name: false }),
  };
  layer.run(() => inject(ModelInjectorService).inject({ ...shown, ...bundle }));
  return layer;
}

const all = Array.from({ length: 7 }, (_, id) => records.company({ id, company_name: 'Acme' }));

describe('the search over an event', () => {
  const { session, map, mapModule, document, documentModule, person, peopleModule } = records;
  const { company, companiesModule, booth, pollGroup, surveyModule, challenge, post } = records;
  const settings = { module: 10 };

  it.each<[name: string, ModuleType, Bundle, text: string, found: number[]]>([
    [
      'the sessions of a module',
      'agenda',
      {
        session: [
          session({ id: 1, agenda: 10, title: 'Rain' }),
          session({ id: 2, agenda: 11, title: 'Rain' }),
          session({ id: 3, agenda: 10, title: '', description: '<p>more rain</p>' }),
        ],
      },
      'RAIN',
      [1, 3],
    ],
    [
      'maps in the order of the module',
      'map',
      {
        locationmap: [map({ id: 1 }), map({ id: 2 }), map({ id: 3 })],
        mapmodule: mapModule({ ...settings, maps: [3, 1] }),
      },
      'hall',
      [3, 1],
    ],
    [
      'maps by the places on them',
      'map',
      {
        locationmap: [map({ id: 1 }), map({ id: 2 })],
        mapmodule: mapModule({ ...settings, maps: [1, 2] }),
        pindrop: records.pindrop({ map: 2, location_name: 'Cloakroom' }),
      },
      'cloakroom hall',
      [2],
    ],
    [
      'the listed documents that the attendee can read',
      'document',
      {
        appdocument: [
          document({ id: 1 }),
          document({ id: 2, available_languages: ['fr', 'en'] }),
          document({ id: 3, available_languages: ['fr'] }),
        ],
        documentmodule: documentModule({
          ...settings,
          documentview: 'specific',
          documents: [2, 3],
        }),
      },
      'plan',
      [2],
    ],
    ['no documents without settings', 'document', { appdocument: document() }, 'plan', []],
    [
      'people of the chosen groups',
      'people',
      {
        people: [
          person({ id: 1, first_name: 'Joanna', peoplegroups: ['a'] }),
          person({ id: 2, first_name: 'Joanna', peoplegroups: [] }),
        ],
        peoplemodule: peopleModule({
          ...settings,
          people_display: 'peoplegroups',
          peoplegroups: ['a'],
        }),
      },
      'ANNA',
      [1],
    ],
    [
      'companies of the chosen groups',
      'companies',
      {
        company: [company({ id: 1, groups: ['a'] }), company({ id: 2, groups: ['b'] })],
        companiesmodule: companiesModule({
          ...settings,
          company_display: 'groups',
          company_groups: ['b'],
        }),
      },
      'acme',
      [2],
    ],
    [
      'people by each word, none of it hidden',
      'people',
      {
        people: [
          person({ id: 1, title: 'Dr', first_name: 'Ann', last_name: 'Lee', about: '' }),
          person({ id: 2, title: 'Dr', first_name: 'Bo', last_name: 'Ann', about: '' }),
          person({ id: 3, title: 'Dr', first_name: 'Cy', last_name: '', about: 'Ann' }),
        ],
        peoplemodule: peopleModule({ ...settings, people_display: 'all' }),
      },
      'Ann  Dr',
      [1],
    ],
    [
      'companies by their texts, not by markup or a hidden address',
      'companies',
      {
        company: [
          company({ id: 1, about: '<a href="/">Pumps</a>' }),
          company({ id: 2, about: '', address: '1 Href Street' }),
          company({ id: 3, about: 'What is href?' }),
        ],
        companiesmodule: companiesModule({ ...settings, company_display: 'all' }),
      },
      'href',
      [3],
    ],
    [
      'booths by what their panels say',
      'infobooth',
      {
        infobooth: [
          booth({ id: 1, ...settings, content_panels: [{ id: 1, title: 'Way', content: 'left' }] }),
          booth({ id: 2, ...settings, content_panels: [] }),
        ],
      },
      'way left',
      [1],
    ],
    [
      'surveys, not live polls',
      'survey',
      {
        pollgroup: [
          pollGroup({ id: 1 }),
          pollGroup({ id: 2, livepollgroup: 3 }),
          pollGroup({ id: 4 }),
        ],
        surveymodule: surveyModule({ id: 10, survey_display: 'specific', pollgroups: [1, 2] }),
      },
      'feedback',
      [1],
    ],
    ['challenges', 'challenge', { challenge: [challenge({ id: 1, ...settings })] }, 'find', [1]],
    [
      'posts that everybody may see',
      'feed',
      {
        feedpost: [
          post({ id: 1, ...settings }),
          post({ id: 2, ...settings, moderation: 'pending' }),
          post({ id: 3, ...settings, is_visible: false }),
        ],
      },
      'hello',
      [1],
    ],
    ['nothing for blanks', 'feed', { feedpost: [post({ id: 1, ...settings })] }, '  ', []],
  ])('finds %s', async (_name, type, bundle, text, found) => {
    const layer = event(type, bundle);
    const search = layer.run(() => inject(SearchService));
    const index = await firstValueFrom(search.build('demo'));
    const results = await firstValueFrom(search.search(index, text));
    expect(results.flatMap(({ items }) => items.map(({ id }) => id))).toEqual(found);
  });

  it('asks once a minute for what it lacks, however often records change', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { run, sent } = event('people', { peoplevisibility: [] });
    const index = run(() => inject(SearchService)).build('demo');
    const following = index.subscribe();
    const asked = async (seconds: number) => {
      sent.length = 0;
      for (let second = 0; second < seconds; second++) {
        run(() => inject(Company)).cache.push(records.company());
        await vi.advanceTimersByTimeAsync(1000);
      }
      return sent.filter((path) => path.endsWith('peoplevisibility/')).length;
    };
    expect([await asked(55), await asked(10)]).toEqual([1, 1]);
    following.unsubscribe();
  });

  it('looks into the visible modules of the event, in their order', async () => {
    const module = [
      records.module({ id: 1, type: 'feed', order: 3 }),
      records.module({ id: 2, type: 'map', order: 1 }),
      records.module({ id: 3, type: 'people', order: 2, is_visible: false }),
      records.module({ id: 4, type: 'html' }),
      records.module({ id: 5, type: 'feed', app: 'other' }),
    ];
    const search = event('feed', { module }).run(() => inject(SearchService));
    const index = await firstValueFrom(search.build('demo'));
    expect(index.map((entry) => entry.module.id)).toEqual([2, 1]);
  });
});

describe('the search screen', () => {
  const words = (host: Element) => host.textContent!.replace(/\s+/g, ' ').trim();

  async function open(search: string) {
    const layer = event('companies', {
      company: all,
      companiesmodule: records.companiesModule({ module: 10, company_display: 'all' }),
    });
    const service = layer.run(() => inject(SearchService));
    const index = service.build('demo');
    const { element, host } = layer.render(
      '<tx-search-results search="search" index="index"></tx-search-results>',
      { search, index },
    );
    const submit = (text: string) => {
      const input = host.querySelector('input')!;
      input.value = text;
      input.dispatchEvent(new Event('input'));
      host.querySelector('form')!.dispatchEvent(new Event('submit'));
    };
    return { check: layer.check, element, host, layer, service, submit };
  }

  it('searches what the address asks for, shows five, and all when asked', async () => {
    const { check, host } = await open(' acme ');
    const rows = () => [...host.querySelectorAll<HTMLElement>('.tx-row')];
    expect([rows().length, words(host.querySelector('h2')!)]).toEqual([6, 'Found here 7']);
    rows().at(-1)!.click();
    check();
    expect(rows()).toHaveLength(7);
    rows()[0]!.click();
    expect(went).toEqual([['app.company', { companyId: 0 }]]);
  });

  it('finds what arrives after the search, and goes on showing all', async () => {
    const { element, host, layer } = await open('acme');
    const count = () => host.querySelectorAll('.tx-row').length;
    [...host.querySelectorAll<HTMLElement>('.tx-row')].at(-1)!.click();
    layer.run(() => inject(Company)).cache.push(records.company({ id: 8, company_name: 'Acme 8' }));
    await vi.waitFor(() => {
      layer.check();
      expect(count()).toBe(8);
    });
    // The menu's search leads here, too.
    element.controller('txSearchResults').uiOnParamsChanged({ search: 'me' });
    await vi.waitFor(() => {
      layer.check();
      expect(count()).toBe(6);
    });
  });

  it('goes on after a search that failed', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const { host, service, submit } = await open('');
    const spy = vi.spyOn(service, 'search');
    spy.mockImplementationOnce(() => {
      throw new Error('broken');
    });
    submit('acme');
    expect(words(host)).toContain("We can't find any results for this search");
    submit('acme ');
    expect(spy).toHaveBeenCalledTimes(1);
    submit('me');
    expect(words(host)).toContain('Found here 7');
    expect(log).toHaveBeenCalledOnce();
  });
});
