import { h, type VNode } from 'snabbdom';
import type { Company, CompanyVisibilityRecord } from '../companies.models';

/** What all cards of a grid share. */
export interface TileSurroundings {
  /** Where a company opens. */
  address(company: Company): string;
  /** Which fields may be seen. Until it is known, none. */
  fields?: CompanyVisibilityRecord;
  locations(company: Company): VNode[];
  groups(company: Company): string[];
}

/** A company's card: its logo, or in its place the name, and what else may be seen. */
export function companyTile(company: Company, around: TileSurroundings): VNode {
  const { address, fields } = around;
  const { company_name: name, logo } = company;
  const hasLogo = fields?.logo === true && !!logo;
  const locations = fields?.location ? around.locations(company) : [];
  const groups = fields?.groups ? around.groups(company) : [];
  const details = [
    fields?.company_name && name ? h('strong.tx-company-card-name', [h('bdi', name)]) : undefined,
    locations.length > 0 ? h('p.tx-company-card-locations', locations) : undefined,
    groups.length > 0
      ? h('p.tx-company-card-groups', [
          h('tx-icon', { attrs: { name: 'group' } }),
          h('bdi', groups.join(', ')),
        ])
      : undefined,
  ].filter((detail) => detail !== undefined);
  // On a wall of logos, each has to say whose it is.
  const alt = details.length > 0 ? '' : (name ?? '');
  // In this order: a picture begins to load with its address.
  const image = h('img.tx-company-card-logo', { attrs: { loading: 'lazy', alt, src: logo! } });
  const look = `div.tx-company-card-detail${hasLogo ? '' : '.tx-company-no-image'}`;
  return h('li', { attrs: { class: 'tx-company-list-item' } }, [
    h('a.tx-card', { attrs: { href: address(company) } }, [
      hasLogo ? image : undefined,
      details.length > 0 ? h(look, details) : undefined,
    ]),
  ]);
}
