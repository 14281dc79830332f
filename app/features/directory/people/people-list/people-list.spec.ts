import { inject } from '@app/kit';
import { PeopleVisibility, type PeopleVisibilityRecord } from '@app/data/people/people.models';
import { eventLayer } from '@app/testing/event-layer';
import { peopleVisibility, person } from '@demo/records';
import '../index';
import '../people.routes';

const go = vi.fn();

function show(template: string, values: object, fields?: Partial<PeopleVisibilityRecord>) {
  const layer = eventLayer({ go, answers: { 'apps/demo/peoplevisibility/': peopleVisibility() } });
  if (fields) layer.run(() => inject(PeopleVisibility)).cache.push(peopleVisibility(fields));
  const page = layer.render(`<tx-app>${template}</tx-app>`, { ...values });
  const rows = () => [...page.host.querySelectorAll<HTMLElement>('.tx-people-list-item')];
  return { ...layer, ...page, rows };
}

beforeEach(() => void go.mockReset());

describe('a list of people', () => {
  const people = [
    person({ id: 7, title: 'Dr', first_name: 'Ann', last_name: 'Lee', app_picture: '/ann.png' }),
    person({ id: 3, first_name: 'Bo', last_name: '', job_title: '', company: 'Zoo' }),
  ];
  const list = '<tx-people-list-beta people="people"></tx-people-list-beta>';

  it.each<[Partial<PeopleVisibilityRecord> | undefined, string[]]>([
    [{}, ['ALDr Ann LeeEngineerAcme', 'BBoZoo']],
    [{ first_name: false, company: false }, ['ALDr LeeEngineer', 'B']],
    // Nobody has said yet what may be seen.
    [undefined, ['AL', 'B']],
  ])('shows what may be seen: %j', (fields, expected) => {
    expect(show(list, { people }, fields).texts('li')).toEqual(expected);
  });

  it('asks whether the names may be seen, where the event did not open with that', async () => {
    const known = show(list, { people }, {});
    const { sent, settle, texts } = show(list, { people });
    await settle();
    expect(texts('.name')).toEqual(['Dr Ann Lee', 'Bo']);
    expect([known.sent, sent]).toEqual([[], ['apps/demo/peoplevisibility/']]);
  });

  it('opens a person, and leaves out whom the screen hides', () => {
    const { check, rows, scope } = show(
      '<tx-people-list-beta people="people" hide-person-if="isHidden"></tx-people-list-beta>',
      { people },
      {},
    );
    expect(rows()).toHaveLength(2);
    Object.assign(scope, { isHidden: ({ id }: { id: number }) => id === 7 });
    check();
    expect(rows()).toHaveLength(1);
    const link = rows()[0]!.querySelector('a')!;
    expect(link.getAttribute('href')).toBe('/demo/app.person/3');
    link.click();
    expect(go).toHaveBeenCalledExactlyOnceWith('app.person', { personId: 3 });
  });

  it('offers people to choose, and marks the chosen ones', () => {
    const chosen = [3];
    const { check, rows, texts } = show(
      `<tx-people-list-beta people="people" ng-value="chosen" on-select="choose(person)">
        </tx-people-list-beta>`,
      { people, chosen, choose: ({ id }: { id: number }) => chosen.push(id) },
      {},
    );
    expect(texts('[aria-pressed=true] .name')).toEqual(['Bo']);
    rows()[0]!.querySelector('button')!.click();
    check();
    expect(texts('[aria-pressed=true] .name')).toEqual(['Dr Ann Lee', 'Bo']);
    expect(go).not.toHaveBeenCalled();
  });
});

it.each([
  [undefined, true],
  [{ email: false, phone: true }, true],
  [{ email: false, phone: false }, false],
  [{ email: false, phone: undefined }, false],
])('with the flags %j, what needs email or phone shows: %s', (fields, isShown) => {
  const { host } = show('<p if-people-field-visible="email|phone"></p>', {}, fields);
  expect(host.querySelector('p')!.classList.contains('ng-hide')).toBe(!isShown);
});
