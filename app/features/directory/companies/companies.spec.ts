import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { People, PeopleVisibility } from '@app/data/people/people.models';
import { VenueMap } from '@app/features/agenda/maps/maps.models';
import { Module } from '@app/shell/modules/modules.models';
import { eventLayer } from '@app/testing/event-layer';
import * as records from '@demo/records';
import '../people/people.routes';
import type { CompaniesModuleComponent } from './companies-module/companies-module.component';
import {
  CompaniesModule,
  Company,
  CompanyGroup,
  CompanySocialInfo,
  CompanyVisibility,
  type CompaniesModuleRecord,
  type CompanyRecord,
} from './companies.models';
import './companies.routes';
import './company-card/company-parts.components';
import './screens';

const { companiesModule, company, companyGroup, companySocialInfo, companyVisibility } = records;
const go = vi.fn();
let view: string;

/** What the router does with the module's child state. */
@Component({ selector: 'uiView', template: '' })
export class ViewStandIn {
  constructor() {
    inject('$element').html(view);
    inject('$compile')(inject('$element').contents())(inject('$scope'));
  }
}

function exhibition(params: Record<string, string> = {}, answers: Record<string, unknown> = {}) {
  const place: Record<string, unknown> = {};
  const layer = eventLayer({ answers, go, params: { id: '27', ...params }, place });
  const cache = layer.run(() => ({
    companies: inject(Company).cache,
    groups: inject(CompanyGroup).cache,
    settings: inject(CompaniesModule).cache,
    social: inject(CompanySocialInfo).cache,
    visibility: inject(CompanyVisibility).cache,
  }));
  return { ...layer, ...cache, place };
}

beforeEach(() => {
  go.mockReset();
  view = '';
});

describe("a module's companies", () => {
  const { orderedBy, orderedByHand } = records;
  const all = [
    company({ id: 1, company_name: 'beta', groups: ['g1', 'g2'], about: '<p>Trams</p>' }),
    company({ id: 2, company_name: 'Alpha', groups: ['g2'], address: '3 Mill Street' }),
    company({ id: 3, company_name: 'Gämma', groups: ['g1'] }),
    company({ id: 4, company_name: 'Delta', groups: [] }),
    company({ id: 5, company_name: 'Elsewhere', app: 'other' }),
  ];

  function open(settings: Partial<CompaniesModuleRecord>) {
    const stand = exhibition();
    stand.companies.push(all);
    stand.groups.push([
      companyGroup({ uuid: 'g1', label: 'Streets' }),
      companyGroup({ uuid: 'g2', label: 'Water' }),
      companyGroup({ uuid: 'g3', label: 'Air' }),
    ]);
    stand.settings.push(companiesModule({ company_ordering: 17, ...settings }));
    stand.visibility.push(companyVisibility());
    const { element, host, texts } = stand.render(
      '<tx-app><tx-module record="{ id: 27 }"><tx-companies-module></tx-companies-module></tx-module></tx-app>',
    );
    const frame = element
      .find('tx-companies-module')
      .controller('txCompaniesModule') as CompaniesModuleComponent;
    const ids = () => frame.getCompanies().map(({ id }) => id);
    return { ...stand, frame, host, ids, texts };
  }

  const groups: Partial<CompaniesModuleRecord> = {
    company_display: 'groups',
    company_groups: ['g2', 'g1'],
  };
  const byHand = { companygroup_ordering: orderedByHand() };

  it.each<[string, Partial<CompaniesModuleRecord>, number[]]>([
    ['all of the event', {}, [1, 2, 3, 4]],
    ['all, ordered', { company_ordering: orderedBy('company_name') }, [2, 1, 4, 3]],
    ['those of its groups, each with the first that it names', { ...groups, ...byHand }, [2, 1, 3]],
    ['the same without an order of groups', { ...groups, companygroup_ordering: 3 }, [1, 2, 3]],
    ['those of a single group', { ...groups, ...byHand, company_groups: ['g2'] }, [1, 2]],
    ['those it lists, once', { company_display: 'company', companies: [4, 99, 2, 4] }, [4, 2]],
  ])('are %s', (_which, settings, expected) => {
    expect(open(settings).ids()).toEqual(expected);
  });

  it('are found by name and by what may be seen of them, and follow late settings', () => {
    const { check, frame, ids, settings, visibility } = open({});
    const find = (text: string) => {
      frame.list.text = text;
      return ids();
    };
    expect(['GAMMA', 'alpha mill', 'tram', 'x'].map(find)).toEqual([[3], [2], [1], []]);
    visibility.push(companyVisibility({ company_name: false, address: false }));
    expect(['alpha', 'mill', 'tram', ''].map(find)).toEqual([[2], [], [1], [1, 2, 3, 4]]);
    settings.push(companiesModule({ company_display: 'company', companies: [3] }));
    check();
    expect(ids()).toEqual([3]);
  });

  describe('on their screen', () => {
    beforeEach(() => {
      view = '<tx-companies-module-list></tx-companies-module-list>';
    });
    const rows = 'tx-companygroup-list-item, .tx-company-list-item';

    it('show by group where that is wanted, and by themselves where there is none', () => {
      const { check, host, texts, visibility } = open({ ...groups, view_by: 'groups' });
      expect(texts(rows)).toEqual(['Water', 'Streets']);
      visibility.push(companyVisibility({ groups: false }));
      check();
      // Further rows are drawn after the first picture.
      expect(texts(rows).slice(0, 2)).toEqual(['Alpha', 'beta']);
      expect(host.querySelector('select')).toBeNull();
      const alone = open({ company_display: 'company', companies: [4], view_by: 'groups' });
      expect(alone.texts(rows)).toEqual(['Delta']);
    });

    it('find groups by their own name, which open whole, or by a company of theirs', () => {
      const { check, frame, host, texts } = open({ ...groups, view_by: 'groups' });
      const find = (text: string) => {
        frame.list.text = text;
        check();
        return texts(rows);
      };
      expect(['alpha', 'x', 'street'].map(find)).toEqual([['Water'], [], ['Water', 'Streets']]);
      host.querySelectorAll<HTMLElement>('tx-companygroup-list-item button')[0]!.click();
      expect(frame.list.text).toBe('street');
      host.querySelectorAll<HTMLElement>('tx-companygroup-list-item button')[1]!.click();
      expect(frame.list.text).toBe('');
      expect(go.mock.calls.map(([, params]) => params)).toEqual([
        { companygroupId: 'g2' },
        { companygroupId: 'g1' },
      ]);
    });
  });
});

describe('a grid of companies', () => {
  const full = company({
    logo: '/acme.png',
    location: [30, 99],
    groups: ['g-1', 'gone'],
  });

  it.each([
    ['all', {}, 'AcmeHall AGold', true],
    ['no logo', { logo: false }, 'AcmeHall AGold', false],
    ['neither name nor place', { company_name: false, location: false }, 'Gold', true],
    ['nothing', { logo: false, company_name: false, location: false, groups: false }, '', false],
  ])('shows what may be seen: %s', (_what, fields, text, hasLogo) => {
    const { check, groups, render, run, visibility } = exhibition();
    const { host } = render(
      '<tx-app><vd-companies-list companies="companies"></vd-companies-list></tx-app>',
      { companies: [full] },
    );
    const card = () => host.querySelector('.tx-company-list-item')!;
    expect(card().textContent).toBe('');
    // All of it may come after the companies.
    groups.push(companyGroup());
    run(() => inject(VenueMap)).cache.push(records.map());
    visibility.push(companyVisibility(fields));
    check();
    expect(card().textContent).toBe(text);
    expect(!!card().querySelector('img')).toBe(hasLogo);
  });

  it('opens a company', () => {
    const { render } = exhibition();
    const { host } = render(
      '<tx-app><vd-companies-list companies="companies"></vd-companies-list></tx-app>',
      { companies: [company({ id: 7 })] },
    );
    host.querySelector<HTMLElement>('a[href="/demo/app.company/7"]')!.click();
    expect(go).toHaveBeenCalledExactlyOnceWith('app.company', { companyId: 7 });
  });

  it('of a whole event counts as people do, and leaves the cache in its order', () => {
    const { companies, render, visibility } = exhibition({ companygroupId: 'g' });
    visibility.push(companyVisibility());
    companies.push(
      ['Hall 10', 'hall 2', 'Bar'].map((company_name, index) =>
        company({ id: index + 1, company_name, groups: index < 2 ? ['g'] : [] }),
      ),
    );
    const { texts } = render('<tx-app><tx-companygroup-list></tx-companygroup-list></tx-app>');
    expect(texts('strong')).toEqual(['hall 2', 'Hall 10']);
    expect(companies.query().map(({ id }) => id)).toEqual([1, 2, 3]);
  });
});

describe("a company's card", () => {
  const acme: Partial<CompanyRecord> = {
    email: 'a@acme.test',
    groups: ['g-1'],
    about: '<p>Pumps</p>',
    address: '3 Mill Street',
    representatives: [5, 99],
  };

  async function open(fields = {}, answers = {}) {
    const stand = exhibition({ companyId: '1' }, answers);
    stand.companies.push(company(acme));
    stand.groups.push(companyGroup());
    stand.social.push([
      companySocialInfo({ uuid: 'a', info: 'acme' }),
      companySocialInfo({ uuid: 'b', info: ' ' }),
      companySocialInfo({ uuid: 'd', site: 'linkedin', info: 'no address' }),
      companySocialInfo({ uuid: 'c', company: 2 }),
    ]);
    stand.visibility.push(companyVisibility(fields));
    stand.run(() => inject(People)).cache.push(records.person());
    stand.run(() => inject(PeopleVisibility)).cache.push(records.peopleVisibility());
    const { host, texts } = stand.render('<tx-app><tx-company-card></tx-company-card></tx-app>');
    await stand.settle();
    const shown = () =>
      texts(':is(h1, h2, .tx-action)').filter(
        (_, index) => !host.querySelectorAll(':is(h1, h2, .tx-action)')[index]!.closest('.ng-hide'),
      );
    return { ...stand, host, shown, texts };
  }

  it('shows what is known of it, also when the server does not answer', async () => {
    const { check, companies, host, shown, texts } = await open();
    expect(shown()).toEqual([
      'Acme',
      'Email',
      'Groups',
      'About',
      'Address',
      'Company Representatives',
      'Social Media',
    ]);
    expect(texts('.name')).toEqual(['Ann Lee']);
    expect(host.querySelectorAll('tx-social-media')).toHaveLength(1);
    companies.push(company({ ...acme, company_name: 'Acme & Sons' }));
    check();
    expect(shown()[0]).toBe('Acme & Sons');
  });

  it('leaves out what the organisers hide', async () => {
    const hidden = {
      company_name: false,
      email: false,
      groups: false,
      about: false,
      address: false,
    };
    expect((await open(hidden)).shown()).toEqual(['Company Representatives', 'Social Media']);
  });
});

it.each([
  [null, 'Acme', false],
  ['/acme.png', '', true],
])('a company with the logo %j is shown by it or by its name', (logo, text, hasLogo) => {
  const layer = eventLayer({
    fakes: {
      $txTheme: { getColor: () => ({ value: 'red', contrast: 'white' }), getThemeName: () => '' },
    },
  });
  const { host } = layer.render(
    '<div><tx-company-logo company="company"></tx-company-logo></div>',
    {
      company: company({ logo }),
    },
  );
  const box = host.querySelector<HTMLElement>('tx-company-logo > div')!;
  expect([box.textContent!.trim(), box.style.backgroundImage.includes('acme')]).toEqual([
    text,
    hasLogo,
  ]);
});

describe('the settings of a companies module', () => {
  it('order companies and groups by name, or by hand', () => {
    const { groups, companies, run, settings } = exhibition();
    run(() => inject(App)).cache.push(records.app());
    run(() => inject(Module)).cache.push(records.module({ id: 27 }));
    companies.push([
      company({ id: 3, company_name: 'alpha', groups: ['b'] }),
      company({ id: 2, company_name: 'Beta', groups: ['a'] }),
      company({ id: 1, company_name: 'alpha', groups: ['c'] }),
    ]);
    groups.push([companyGroup({ uuid: 'b', label: 'x' }), companyGroup({ uuid: 'a', label: 'X' })]);
    const read = (given: Partial<CompaniesModuleRecord>) => {
      settings.push(companiesModule(given));
      const module = settings.single(27)!;
      const ordering = [{ app: 'demo', object_id: 2, order: 1 }];
      return [
        module.getSortedCompaniesFromCache()!.map(({ id }) => id),
        module.sortCompanies([...companies.query()], ordering).map(({ id }) => id),
        module.getSortedGroupsFromCache().map(({ uuid }) => uuid),
      ];
    };
    expect(read({})).toEqual([
      [1, 3, 2],
      [1, 3, 2],
      ['a', 'b'],
    ]);
    expect(
      read({ company_display: 'groups', company_groups: ['a'], order_toggle: 'manual_company' }),
    ).toEqual([[2], [2, 1, 3], ['a']]);
  });
});
