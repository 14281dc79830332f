import { action, directlinkModule, module } from '@demo/records';
import { inject } from '@app/kit';
import { SidebarLeftService } from '@app/shared/frame/drawers/sidebars';
import { $txDirectlinkModule } from '@app/shell/directlink/directlink.models';
import { eventLayer } from '@app/testing/event-layer';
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
    // Its settings are still on their way, and its reader taps twice.
    [15, onClickAction, [actions]],
    [99, show, [expect.stringContaining('currently unavailable')]],
    ['undefined', show, undefined],
  ])('%s', async (wanted, called, expected) => {
    vi.clearAllMocks();
    const layer = eventLayer({
      answers: { 'apps/demo/modules/15/directlink/': directlinkModule({ module: 15, actions }) },
      fakes: { $txActionsService: { onClickAction }, $txUserErrorHandler: { show } },
      go,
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
    const { host } = layer.render(`<a tx-open-module='${wanted}'></a>`);
    host.click();
    if (wanted === 15) host.click();
    await layer.settle();
    const calls = [go, show, onClickAction].flatMap(({ mock }) => mock.calls);
    expect(calls).toEqual(expected ? [expected] : []);
    expect(called.mock.calls).toEqual(calls);
    expect(close.mock.calls.length > 0).toBe(!!expected && called !== show);
  });
});
