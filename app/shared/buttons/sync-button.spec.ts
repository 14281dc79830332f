import { olderLayer } from '@app/testing/older-layer';
import './sync-button.component';

it('the sync button is busy until all that it waits for has settled', async () => {
  const layer = olderLayer();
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
