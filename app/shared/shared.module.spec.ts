import 'fake-indexeddb/auto';
import { angular, configure, inject } from '@app/kit';
import { environment } from '@app/data/environment/config';
import { olderLayer } from '@app/testing/older-layer';
import { sharedModule } from './shared.module';

const states = configure(angular.module('states', ['ui.router']), () =>
  inject('$stateProvider')
    .state('old', { params: { id: '1' }, data: { redirectTo: 'new' } })
    .state('new', { params: { id: '0' } }),
).name;

const start = (settings: Partial<typeof environment>) => {
  globalThis.CONFIG = { ...environment, ...settings };
  return olderLayer({
    modules: [sharedModule.name, states],
    fakes: { $rootElement: angular.element(document.body) },
  });
};

describe('the shared module', () => {
  it('tells the data layer where the backend, the page and the channels are', () => {
    const layer = start({ API_URL: 'https://api.test/v1/', ABLY_KEY: 'key:secret' });
    expect(layer.get('TarvixApi').getApiUrl()).toBe('https://api.test/v1/');
    expect(layer.get('TarvixApi').getFrontendUrl()).toBe(`${location.origin}/`);
    expect(layer.get('$txRealtime').register('demo')).toEqual([{ name: 'demo' }]);
  });

  it('lets nobody follow a channel without a key', () => {
    const realtime = start({ ABLY_KEY: '' }).get('$txRealtime');
    expect(() => realtime.register('demo')).toThrow('Ably has not been set up yet');
  });

  it('enters the state that another one names in its place, with its own parameters', async () => {
    const told = vi.spyOn(console, 'info').mockReturnValue();
    const $state = start({}).get('$state');
    await $state.go('old', { id: '7' });
    expect([$state.current.name, $state.params['id']]).toEqual(['new', '0']);
    expect(told).toHaveBeenCalledWith('redirectTo', 'resolve', 'new');
  });
});
