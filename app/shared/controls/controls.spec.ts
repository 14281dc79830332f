import { olderLayer } from '@app/testing/older-layer';
import { translationModule } from '../languages/translation';
import '../languages/align-language.directive';
import './search/search.component';
import './sync-button/sync-button.component';

const modules = [translationModule.name];

it('the search field tells of a text once, a moment after the last key', () => {
  vi.useFakeTimers();
  const filter = vi.fn();
  const layer = olderLayer({ modules });
  const { host, scope } = layer.render(
    '<tx-search ng-model="text" ng-change="filter()"></tx-search>',
    { filter },
  );
  expect(filter).toHaveBeenCalledTimes(1);
  const field = host.querySelector('input')!;
  for (const value of ['k', 'ke', 'key']) {
    field.value = value;
    field.dispatchEvent(new Event('input'));
    vi.advanceTimersByTime(100);
  }
  expect(scope['text']).toBeUndefined();
  vi.advanceTimersByTime(250);
  expect(scope['text']).toBe('key');
  expect(filter).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});

it('the sync button is busy until all that it waits for has settled', async () => {
  const layer = olderLayer({ modules });
  const pending = [layer.get('$q').defer(), layer.get('$q').defer()] as const;
  const outerClick = vi.fn();
  const { host, scope } = layer.render(
    '<div ng-click="outer()"><tx-sync-button tx-click="save()" promise="work"></tx-sync-button></div>',
    { save: () => pending[0].promise, outer: outerClick },
  );
  const button = () => host.querySelector('button')!;
  button().click();
  expect(button().disabled).toBe(true);
  scope['work'] = pending[1].promise;
  layer.check();
  pending[0].resolve();
  layer.check();
  expect(button().disabled).toBe(true);
  pending[1].reject('full');
  layer.check();
  expect(button().disabled).toBe(false);
  expect(outerClick).not.toHaveBeenCalled();
});

it.each([
  ['ثلاثة', true],
  ['كتاب', true],
  ['Hello', false],
  ['', false],
  [undefined, false],
])('a field with "%s" is marked right-to-left: %s', (text, isRightToLeft) => {
  const { host } = olderLayer().render('<input ng-model="text">', { text });
  expect(host.classList.contains('align-language')).toBe(isRightToLeft);
  expect(host.classList.contains('align-language-right')).toBe(!isRightToLeft);
});
