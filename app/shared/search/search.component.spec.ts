import { olderLayer } from '@app/testing/older-layer';
import './nothing-found.component';
import './search.component';

it('the search field tells of a text once, a moment after the last key', () => {
  vi.useFakeTimers();
  const filter = vi.fn();
  const layer = olderLayer();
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

it('what a search does not find is told where those who hear the page are listening already', () => {
  const { host, scope } = olderLayer().render(
    '<tx-nothing-found when="isEmpty" text="PEOPLE_NO_RESULTS"></tx-nothing-found>',
  );
  expect([host.role, host.textContent!.trim()]).toEqual(['status', '']);
  scope['isEmpty'] = true;
  scope.$digest();
  expect(host.textContent!.trim()).toBe('No results');
});
