import { angular, configure, inject } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import '../theme/contrast.service';
import '../people/person-icon.component';
import '../theme/theme.service';
import './assets';
import './collapsible-sidenav/collapsible-sidenav.component';
import './compare-to.directive';
import { Currencies } from './currencies';
import './loading-helper';
import './number-mask.pipe';
import './timezone-picker.component';

const module = angular.module('test.pieces', []);
configure(module, () => {
  inject('$txAssetProvider').asset('logo', '/logo.svg');
  const currencies = inject('$currencyProvider').add(Currencies);
  currencies.add({ ...Currencies[4]!, symbol: 'EUR' });
  expect(() => currencies.add({ ...Currencies[0]!, symbol: '' })).toThrow('Invalid symbol value');
  expect(() => currencies.add('EUR' as never)).toThrow('Invalid currency format');
});
const start = () => olderLayer({ modules: [module.name] });

it.each(['/a.png', null])("a person's initials stand also below their picture, %s", (picture) => {
  const { host } = start().render('<tx-person-icon-vd person="person"></tx-person-icon-vd>', {
    person: { first_name: 'Ann', last_name: 'Lee', app_picture: picture },
  });
  expect(host.textContent).toBe('AL');
  expect(host.querySelector('i')!.style.backgroundImage.includes('/a.png')).toBe(!!picture);
});

it('currencies and pictures are held by name', () => {
  const { get, render } = start();
  expect([get('$currency').getAll().length, get('$currency').get('EUR')?.symbol]).toEqual([
    9,
    'EUR',
  ]);
  expect(render('<img tx-asset="logo">').host.getAttribute('src')).toBe('/logo.svg');
});

it('a stack of messages tells of all that loads', () => {
  const messages = new (start().get('LoadingHelper'))();
  const end = messages.push('people');
  messages.push('maps');
  end();
  end();
  expect([messages.isLoading(), messages.getFirstMessage()]).toEqual([true, 'maps']);
});

it.each([
  [12345678, '• • • 678'],
  [0, '• • • 0'],
  ['', ''],
])('the number %s is masked as "%s"', (value, text) => {
  expect(start().render('<i>{{ value | numberMask }}</i>', { value }).host.textContent).toBe(text);
});

it('a field that repeats another one is valid while both are the same', () => {
  const { check, render } = start();
  const { host, scope } = render('<input ng-model="one" compare-to="other">', {
    one: '7',
    other: 7,
  });
  expect(host.classList).toContain('ng-valid-compare-to');
  scope['other'] = 8;
  check();
  expect(host.classList).toContain('ng-invalid-compare-to');
});

it('the time zones with the typed text in their name can be chosen', () => {
  const { host, scope } = start().render(
    '<tx-timezone-picker ng-model="zone"></tx-timezone-picker>',
  );
  const input = host.querySelector('input')!;
  const type = (text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input'));
    return [host.querySelector('[role=status]')!.textContent, scope['zone']];
  };
  expect(type('(')).toEqual(['No matches found.', undefined]);
  expect(type('Europe/London')).toEqual(['', 'Europe/London']);
  expect(type('Europe/Lo')).toEqual(['', 'Europe/London']);
});

it('a collapsed menu is open again with the next press, and marks what is selected', () => {
  vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: true }));
  const onClick = vi.fn();
  const { check, render } = start();
  const { element, host } = render(
    `<tx-collapsible-sidenav><tx-collapsible-sidenav-content>
      <tx-collapsible-sidenav-item on-click="go()" selected="true" selected-color="#fff">Home</tx-collapsible-sidenav-item>
    </tx-collapsible-sidenav-content></tx-collapsible-sidenav>`,
    { go: onClick },
  );
  const button = host.querySelector('button')!;
  button.click();
  expect(onClick).toHaveBeenCalledTimes(1);
  expect(button.style.color).toBe('rgba(0, 0, 0, 0.87)');
  const isCollapsed = [1, 2].map(() => {
    element.controller('txCollapsibleSidenav').toggleMenu();
    check();
    return !!host.querySelector('.sidenav-collapsed');
  });
  expect(isCollapsed).toEqual([true, false]);
  vi.unstubAllGlobals();
});
