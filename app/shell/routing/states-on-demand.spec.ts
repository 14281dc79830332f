import { angular, configure, inject } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import { statesOnDemand } from './states-on-demand';

const states = configure(angular.module('some-states', [statesOnDemand.name]), () => {
  const $states = inject('$stateProvider');
  // A child may be told of before its parent.
  $states
    .state({ name: 'event.session', url: '/session/:id?from' })
    .state({ name: 'event', url: '/{event:[^/]+}' })
    .state({ name: 'event.chats', url: '/chats/' })
    .state({ name: 'help', url: '^/help' });
  expect(() => $states.state({ name: 'event', url: '/other' })).toThrow("two states 'event'");
});

describe('a state that nobody has asked for yet', () => {
  it.each([
    ['/demo/session/7', 'event.session'],
    ['/demo/chats/', 'event.chats'],
    ['/demo', 'event'],
    ['/help', 'help'],
  ])('is found by its address %s', (path, name) => {
    const urls = olderLayer({ modules: [states.name] }).get('$urlService');
    expect(urls.match({ path }).rule).toMatchObject({ state: { name } });
  });

  it('is found by its name, also from another one', async () => {
    const $state = olderLayer({ modules: [states.name] }).get('$state');
    expect($state.href('event.session', { event: 'demo', id: 7 })).toContain('/demo/session/7');
    await $state.go('event', { event: 'demo' });
    await $state.go('.chats');
    expect($state.current.name).toBe('event.chats');
  });
});
