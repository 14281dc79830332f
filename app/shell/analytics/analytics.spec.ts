/*
 * Tests what reaches dataLayer, the queue that the tracker writes to, from both the AngularJS
 * directive and the Angular service. sent() keeps only the event commands and reduces each to its
 * name and its category or path. The tracker holds its state at module level, so each test starts
 * with a new queue and a new createTracker() call.
 */
import { TestBed } from '@angular/core/testing';
import { angular, configure, inject, PolyfillService } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import { analyticsModule } from './analytics.module';
import { AnalyticsOptionsService } from './analytics-options.service';
import { AnalyticsService } from './analytics.service';
import { createTracker } from './tracker';

/**
 * Waits long enough for timers of zero delay, which the directive uses for views.
 */
const flush = () => new Promise((resolve) => setTimeout(resolve, 5));

/** The events that went out, each as [action, category, label]. */
const sent = () =>
  (globalThis.dataLayer ?? [])
    .map((command) => Array.from(command) as [string, string, Record<string, unknown>])
    .filter(([command]) => command === 'event')
    .map(([, name, values]) => [name, values['event_category'] ?? values['page_path']]);

describe('analytics', () => {
  let username: string | undefined;
  const fakes = {
    $txAuthToken: { getUsername: () => username },
    $log: { log: () => undefined },
  };

  beforeEach(() => {
    username = undefined;
    vi.spyOn(console, 'log').mockReturnValue();
    // Must come before createTracker(), which at once writes its first commands into the queue.
    globalThis.dataLayer = undefined;
    createTracker('G-TEST');
  });

  it('names the places around a marked element', async () => {
    const { render } = olderLayer({ fakes });
    const { host, scope } = render(
      `<div tx-analytics tx-analytics-label="app" tx-analytics-label-value="demo" tx-analytics-on="view">
        <p><a tx-analytics tx-analytics-label="map" tx-analytics-label-value="{{ id }}" tx-analytics-on="click">
        </a></p></div>`,
      { id: 7 },
    );
    // Lets the view go out while nobody is signed in, which is why its category has no user.
    await flush();
    username = 'ann';
    host.querySelector('a')!.click();
    // An empty id leaves the title without brackets: map(7) becomes map.
    scope.$apply('id = null');
    host.querySelector('a')!.click();
    await flush();
    expect(sent()).toEqual([
      ['VIEW', 'app(demo)'],
      ['CLICK', 'user(ann).app(demo).map(7)'],
      ['CLICK', 'user(ann).app(demo).map'],
    ]);
  });

  it('writes a category without stray dots', () => {
    const Node = olderLayer({ fakes }).get('$txAnalytics');
    const module = new Node().setTitle('module').setTitleValue('3');
    // createChild() sets the parent, so the module's part comes first.
    const list = module.createChild().setTitle('list').setSubtitle('end');
    expect(list.$getCategory()).toBe('module(3).list.end');
    expect(new Node().setSubtitle('list').$getCategory()).toBe('list');
  });

  // Four events in a row, each depending on what the ones before it left in the service.
  it('nests what the newer layer tells below the page that was viewed last', () => {
    username = 'ann';
    const services = {
      $txAuthToken: { getPerson: () => ({ user: username }) },
      $state: { params: { appUrl: 'demo' } },
    };
    const get = (name: keyof typeof services) => services[name];
    TestBed.configureTestingModule({
      providers: [{ provide: PolyfillService, useValue: { get } }],
    });
    const analytics = TestBed.inject(AnalyticsService);
    const options = TestBed.inject(AnalyticsOptionsService);
    analytics.emit(options.viewPage('stream', 1));
    analytics.emit(options.clickItem('play', 1));
    // The same key as the last view: stream(1) turns into stream(2) instead of gaining a level,
    // and play is gone.
    analytics.emit(options.viewPage('stream', 2));
    // The user is looked up for each event, so the next one starts with the app.
    username = undefined;
    analytics.emit(options.clickItem('pause', 2));
    expect(sent()).toEqual([
      ['VIEW', 'user(ann).app(demo).stream(1)'],
      ['CLICK', 'user(ann).app(demo).stream(1).play(1)'],
      ['VIEW', 'user(ann).app(demo).stream(2)'],
      ['CLICK', 'app(demo).stream(2).pause(2)'],
    ]);
  });

  it('tells each screen by its path, and never the token of a mailed link', async () => {
    const app = angular.module('screens', [analyticsModule.name]);
    configure(app, () =>
      inject('$stateProvider')
        .state('map', { url: '/:appUrl/map/:id?pin' })
        .state('verify', { url: '/:appUrl/verify/:token' }),
    );
    const layer = olderLayer({ modules: ['screens'], fakes });
    const visit = async (state: string, params: object) => {
      void layer.get('$state').go(state, params);
      layer.check();
      await flush();
    };
    // The pin belongs to the query and must not show up in the reported path.
    await visit('map', { appUrl: 'demo', id: 3, pin: 4 });
    // The slash and the tilde are characters that an address may write in another form, so the
    // token could slip through encoded.
    await visit('verify', { appUrl: 'demo', token: 'a/b~c' });
    expect(sent()).toEqual([
      ['page_view', '/demo/map/3'],
      ['page_view', '/demo/verify/'],
    ]);
    // Searches the whole queue, not just the events, since the address is also sent with a set
    // command. The gap of one to five characters finds the slash encoded as well, as in %2F.
    expect(JSON.stringify(globalThis.dataLayer!.map((command) => [...command]))).not.toMatch(
      /a.{1,5}b/,
    );
  });

  it('loads and sends nothing without a measurement id', () => {
    // The setup before each test has filled the queue, and earlier tests have left a script in the
    // head. Both must go, or the checks below would find them.
    globalThis.dataLayer = undefined;
    document.querySelectorAll('head script').forEach((script) => script.remove());
    createTracker('');
    const Node = olderLayer({ fakes }).get('$txAnalytics');
    // A hit is what would load the script, so one is needed to show that it stays away.
    new Node().emit('VIEW');
    expect(globalThis.dataLayer).toBeUndefined();
    expect(document.querySelector('head script')).toBeNull();
  });
});
