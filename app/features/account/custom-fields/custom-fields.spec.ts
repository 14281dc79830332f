import 'fake-indexeddb/auto';
import { inject } from '@app/kit';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import {
  $txCustomField,
  $txCustomFieldGroup,
  $txCustomFieldValue,
  type CustomFieldRecord,
  type CustomFieldValue,
} from '@app/data/custom-fields/custom-fields.models';
import '@app/data/requests/tarvix-api';
import '@app/shared/content/compile-html.directive';
import { eventLayer } from '@app/testing/event-layer';
import { customField, customFieldGroup, customFieldValue } from '@demo/records/people';
import './index';

const ANN = 5;

const fields: CustomFieldRecord[] = [
  customField({ uuid: 'diet', key: 'Diet', display: 'person', order: 2 }),
  customField({ uuid: 'story', key: 'Story', data_type: 'paragraph', order: 1 }),
  customField({ uuid: 'site', key: 'Site', data_type: 'url', order: 3 }),
  customField({ uuid: 'ticket', key: 'Ticket', editable: 'admin', order: 4 }),
  customField({ uuid: 'remark', key: 'Remark', display: 'hidden', order: 5 }),
  customField({ uuid: 'stand', key: 'Stand', field_type: 'companies' }),
];
const group = customFieldGroup({ key: 'About you', custom_fields: ['diet', 'story'], order: 9 });

function value(custom_field: string, text: string, person = ANN) {
  return customFieldValue({
    uuid: `${custom_field}-${person}`,
    custom_field,
    object_id: String(person),
    value: text,
  });
}

const sent: CustomFieldValue[] = [];

function show(list: 'list' | 'edit', values: object[], viewer?: number) {
  const layer = eventLayer({
    fakes: { $txDialog: {} },
    me: () => (viewer ? { id: viewer } : undefined),
  });
  layer.run(() => {
    inject($txCustomField).cache.push(fields);
    inject($txCustomFieldGroup).cache.push(group);
    inject($txCustomFieldValue).cache.push(values);
  });
  sent.length = 0;
  const { host } = layer.render(
    `<tx-app><form><tx-custom-fields field-type="people" object-id="${ANN}"
       is-edit-component="${list === 'edit'}" on-change="changed(value)">
       <tx-custom-fields-${list}></tx-custom-fields-${list}>
     </tx-custom-fields></form></tx-app>`,
    { changed: (changed: CustomFieldValue) => sent.push(changed) },
  );
  document.body.replaceChildren(host);
  return { host, layer };
}

const words = (host: Element) =>
  [...host.querySelectorAll('.tx-card')].map((card) =>
    card.textContent!.replace(/\s+/g, ' ').trim(),
  );

describe('the fields of a person', () => {
  const filled = [
    value('diet', 'Vegan'),
    value('story', '<b>Hello</b><img src=x onerror=alert(1)>'),
    value('site', 'https://ann.test/'),
    value('ticket', ''),
    value('remark', 'Late'),
    value('ticket', 'Speaker', 7),
  ];

  it.each([
    ['a visitor', undefined, ['Site https://ann.test/', 'About you Hello']],
    ['somebody else', 7, ['Site https://ann.test/', 'About you Hello']],
    ['the person', ANN, ['Site https://ann.test/', 'About you Hello Diet: Vegan']],
  ])('show %s what is filled and meant for them', (_name, viewer, expected) => {
    const { host } = show('list', filled, viewer);
    expect(words(host)).toEqual(expected);
    expect(host.querySelector('[onerror]')).toBeNull();
  });

  it('lead to web addresses only', () => {
    const isLink = (site: string) =>
      !!show('list', [value('site', site)]).host.querySelector('a[href]');
    expect(['http://a.test', 'javascript:alert(1)', 'a.test', 'https:'].map(isLink)).toEqual([
      true,
      false,
      false,
      false,
    ]);
  });
});

describe('editing the fields of the signed-in person', () => {
  const input = (host: Element, label: string) =>
    [...host.querySelectorAll('label')].find((found) => found.textContent!.includes(label))!
      .control as HTMLInputElement;
  const type = (field: HTMLElement, text: string) => {
    if (field instanceof HTMLInputElement) field.value = text;
    else field.innerHTML = text;
    field.dispatchEvent(new Event('input'));
  };

  it('offers all but the hidden ones, and only reads what the organisers fill', () => {
    const { host } = show('edit', [], ANN);
    expect(words(host)).toEqual(['Site (URL)', 'Ticket', 'About you Story Diet']);
    expect([input(host, 'Ticket').disabled, input(host, 'Diet').disabled]).toEqual([true, false]);
  });

  it('hands on a new value with each change, and leaves the stored one as others see it', () => {
    const stored = value('diet', 'Vegan');
    const { host, layer } = show('edit', [stored], ANN);
    type(input(host, 'Diet'), 'Kosher');
    type(input(host, 'Site'), 'nowhere');
    type(host.querySelector('[role=textbox]')!, 'Hi <img src=x onerror=alert(1)>');
    expect(
      sent.map(({ uuid, custom_field, object_id, value }) => [
        uuid,
        custom_field,
        object_id,
        value,
      ]),
    ).toEqual([
      ['diet-5', 'diet', '5', 'Kosher'],
      [undefined, 'site', '5', 'nowhere'],
      [undefined, 'story', '5', 'Hi <img src="x">'],
    ]);
    expect(host.querySelector('form')!.className).toContain('ng-invalid-pattern');
    type(input(host, 'Diet'), '');
    const cached = layer.run(() => inject($txCustomFieldValue).cache.single(stored.uuid));
    expect([cached?.value, input(host, 'Diet').value]).toEqual(['Vegan', '']);
  });
});
