/*
 * Builds the company directory of the demo event: two modules, three groups, social links and
 * twelve companies. The result is a part keyed by record type, the shape that `event()` in
 * `assemble.ts` joins with others. Records refer to each other by key, groups by uuid and
 * companies by number, so a changed key must be changed wherever it is used. Ten companies go
 * through `exhibitor`, which derives most of their fields from name and id.
 */
import type { CompanyRecord } from '@app/features/directory/companies/companies.models';
import {
  companiesModule,
  company,
  companyGroup,
  companySocialInfo,
  companyVisibility,
  orderedBy,
  orderedByHand,
} from '../../records';
import type { Records } from '../assemble';
import { names } from '../names';
import { slugOf } from '../participants';
import { ANN } from './people';
import { GARDEN, GROUND_FLOOR, MAIN_HALL, REGISTRATION, WORKSHOP_HALL } from './venue';

/**
 * These uuids tie the groups to the modules that list them and the companies that belong to them.
 */
const STREETS = 'g-1';
const ENERGY = 'g-2';
const HOMES = 'g-3';

export function companies(): Partial<Records> {
  // Module 27 lists the groups as energy, streets, homes, which differs from the order in which
  // they are declared below. Module 28 names companies 8, 1 and 5 and two of the three groups.
  // Company 4 belongs to two groups, and company 1 has two social entries, the first with two
  // names in one comma-separated text. Companies 11 and 12 bypass `exhibitor`, so they have no
  // derived logo, contact details or representatives.
  return {
    companiesModule: [
      companiesModule({
        id: 1,
        module: 27,
        company_display: 'groups',
        company_groups: [ENERGY, STREETS, HOMES],
        companygroup_ordering: orderedByHand(),
        order_toggle: 'manual_companygroups',
      }),
      companiesModule({
        id: 2,
        module: 28,
        company_display: 'company',
        companies: [8, 1, 5],
        company_groups: [HOMES, ENERGY],
        company_ordering: orderedBy('company_name', 'descending'),
        companygroup_ordering: 17,
        view_by: 'groups',
        order_toggle: 'manual_company',
      }),
    ],
    companyVisibility: [companyVisibility()],
    companyGroup: [
      companyGroup({ uuid: STREETS, label: 'Streets & transport' }),
      companyGroup({ uuid: ENERGY, label: 'Water & energy' }),
      companyGroup({ uuid: HOMES, label: 'Homes & gardens' }),
    ],
    companySocialInfo: [
      companySocialInfo({ uuid: 'cs-1', company: 1, info: 'brightwater_demo, brightwater_help' }),
      companySocialInfo({
        uuid: 'cs-2',
        company: 1,
        site: 'linkedin',
        info: 'https://example.org/brightwater',
      }),
      companySocialInfo({
        uuid: 'cs-3',
        company: 2,
        site: 'instagram',
        info: 'tallow_cycles_demo',
      }),
    ],
    company: [
      exhibitor(
        1,
        'Brightwater Pumps',
        [ENERGY],
        `<p>We move water out of cellars and into places that want it. Family-run since 1987, with a
        workshop on Mill Street and 900 pumps in the ground.</p><p>On the stand: a glass drain with real
        leaves in it. <a href="/demo/session/105">Amélie and Freyja</a> explain the rest.</p>`,
        {
          location: [GROUND_FLOOR, REGISTRATION, GARDEN],
          documents: [12],
          address: '3 Mill Street, Morrowfield',
        },
      ),
      exhibitor(
        2,
        'Tallow Lane Cycles',
        [STREETS],
        '<p>Cargo bikes, repairs and a delivery round that nobody has beaten yet. Try one outside.</p>',
        { location: [GARDEN] },
      ),
      exhibitor(
        3,
        'Northmere Transit',
        [STREETS],
        '<p>We plan, build and run small tramways for towns that were told they were too small.</p>',
        { location: [MAIN_HALL] },
      ),
      exhibitor(
        4,
        'Kestrel & Finch Architects',
        [HOMES, STREETS],
        '<p>Houses, squares and playgrounds. Come and rearrange our wooden model town.</p>',
        { location: [WORKSHOP_HALL] },
      ),
      exhibitor(
        5,
        'Ostara Energy Co-operative',
        [ENERGY],
        '<p>Owned by 2,300 neighbours. We connect roofs, batteries and heat pumps block by block.</p>',
        { location: [GROUND_FLOOR], documents: [8] },
      ),
      exhibitor(
        6,
        'Loamworks',
        [HOMES],
        '<p>Soil for roofs, verges and balconies, mixed to order. Yes, you may touch it.</p>',
      ),
      exhibitor(
        7,
        'Pavement Labs',
        [STREETS],
        '<p>We test streets indoors before anybody digs. Walk our forty metres blindfolded.</p>',
        { representatives: [ANN, 26, 79] },
      ),
      exhibitor(
        8,
        'Quayside Housing Trust',
        [HOMES],
        '<p>1,140 homes at rents that bus drivers can pay. We publish every repair, and how long it took.</p>',
        { address: '1 Harbour Parade, Port Alder' },
      ),
      exhibitor(
        9,
        'Signalbox Data',
        [STREETS],
        '<p>Sensors that count without looking, and maps that say what they found.</p>',
      ),
      exhibitor(10, 'Verdigris Roofs', [HOMES], '<p>Green, solar or both. Ask for Jack.</p>'),
      // Two that have filled in next to nothing.
      company({ id: 11, company_name: 'Oakum Bus Company', groups: [STREETS] }),
      company({ id: 12, company_name: 'Little Lantern Lighting', groups: [ENERGY] }),
    ],
  };
}

/**
 * Fills in a company from its id and name. `given` is spread last and therefore wins over what is
 * derived: company 7 replaces the representatives found by employer with a list of its own.
 */
function exhibitor(
  id: number,
  company_name: string,
  groups: string[],
  about: string,
  given: Partial<CompanyRecord> = {},
): CompanyRecord {
  // The logo's file name, the mail address and the website all hang on this slug, so renaming a
  // company moves all three and needs a logo under the new name.
  const slug = slugOf(company_name);
  // The id is padded to two digits to end the phone number: 1 gives "01" and 12 would give "12".
  // Representatives are the people whose fifth field in `names` equals the company name exactly; a
  // person's id is the place in that list plus one, so the first entry is person 1. A name spelled
  // differently there leaves the list empty.
  return company({
    id,
    company_name,
    groups,
    about,
    logo: `/img/${slug}.png`,
    email: `hello@${slug}.example`,
    phone_number: `+44 20 7946 09${String(id).padStart(2, '0')}`,
    website: `https://${slug}.example/`,
    representatives: names.flatMap(([, , , , employer], index) =>
      employer === company_name ? [index + 1] : [],
    ),
    ...given,
  });
}
