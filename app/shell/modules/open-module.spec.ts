import { action, directlinkModule, module } from '@demo/records';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import '@app/data/requests/tarvix-api';
import { inject } from '@app/kit';
import { SidebarLeftService } from '@app/shared/frame/drawers/sidebars';
import { $txDirectlinkModule } from '@app/shell/directlink/directlink.models';
import { olderLayer } from '@app/testing/older-layer';
import { Module } from './modules.models';
import './open-module.directive';

describe('a tap on a module’s entry', () => {
  const go = vi.fn();
  const show = vi.fn();
  const onClickAction = vi.fn();
  const actions = [action()];

  it.each([
    [12, go, ['app.modules', { id: 12 }]],
    ['{ type: "agenda" }', go, ['app.modules', { id: 12 }]],
    [14, onClickAction, [actions]],
    [15, onClickAction, [undefined]],
    [99, show, [expect.stringContaining('currently unavailable')]],
    ['undefined', show, undefined],
  ])('%s', (wanted, called, expected) => {
    vi.clearAllMocks();
    const layer = olderLayer({
      fakes: {
        $state: { go },
        $txActionsService: { onClickAction },
        $txRealtime: { on: () => [] },
        $txUserErrorHandler: { show },
      },
    });
    const close = vi.spyOn(SidebarLeftService.prototype, 'close');
    const [modules, links] = layer.run(
      () => [inject(Module), inject($txDirectlinkModule)] as const,
    );
    modules.cache.push([
      module({ id: 12, type: 'agenda' }),
      module({ id: 13, type: 'agenda' }),
      module({ id: 14, type: 'directlink' }),
      module({ id: 15, type: 'directlink' }),
    ]);
    links.cache.push(directlinkModule({ module: 14, actions }));
    layer.render(`<a tx-open-module='${wanted}'></a>`).host.click();
    const calls = [go, show, onClickAction].flatMap(({ mock }) => mock.calls);
    expect(calls).toEqual(expected ? [expected] : []);
    expect(called.mock.calls).toEqual(calls);
    expect(close).toHaveBeenCalledTimes(expected && called !== show ? 1 : 0);
  });
});
