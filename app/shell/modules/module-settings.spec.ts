import type { Transition } from '@uirouter/angularjs';
import { htmlModule } from '@demo/records';
import { inject } from '@app/kit';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import { $txHtmlModule, type HtmlModuleRecord } from '@app/shell/html/html.models';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { ModuleSettingsResolver } from './module-settings.resolver';

class Resolver extends ModuleSettingsResolver<HtmlModuleRecord> {
  protected readonly Model = inject($txHtmlModule);
}

describe("a module's settings", () => {
  async function open(answer: unknown, cached: HtmlModuleRecord[] = []) {
    const path = 'apps/demo/modules/13/html/';
    const { fakes, sent } = network({ [path]: answer });
    const layer = olderLayer({ fakes: { ...fakes, $txRealtime: { on: () => [] } } });
    layer.get('$txOfflineCache').setBlock('demo');
    const { cache } = layer.run(() => inject($txHtmlModule));
    cache.push(cached);
    const seen = new Set<string>();
    const transition = { params: () => ({ appUrl: 'demo', id: '13' }) } as unknown as Transition;
    const settings = layer.run(() => new Resolver()).resolve(transition);
    expect(sent).toEqual([]);
    const subscription = settings.subscribe({
      next: ({ html }) => seen.add(html),
      error: () => seen.add('failed'),
    });
    const settle = async () => {
      layer.check();
      await new Promise((resolve) => setTimeout(resolve, 20));
    };
    await settle();
    await settle();
    return { cache, seen, settle, subscription };
  }

  it('are those of the last visit at once, then the answer, then each change', async () => {
    const { cache, seen, settle, subscription } = await open(htmlModule({ html: 'new' }), [
      htmlModule({ html: 'old' }),
      htmlModule({ module: 14, html: 'other' }),
    ]);
    cache.push(htmlModule({ html: 'changed' }));
    await settle();
    subscription.unsubscribe();
    expect([...seen]).toEqual(['old', 'new', 'changed']);
  });

  it('come from the last visit without a connection, or not at all', async () => {
    const offline = () => Promise.reject(new Error('offline'));
    expect((await open(offline(), [htmlModule({ html: 'old' })])).seen).toEqual(new Set(['old']));
    expect((await open(offline())).seen).toEqual(new Set(['failed']));
  });
});
