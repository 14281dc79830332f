/*
 * Tests the language services with the Angular injector and the older layer joined, each able to
 * ask the other for its services. Most checks compare what requests ask for with what the page
 * shows, since the two can differ. Choices lie in localStorage and the language shown is state of
 * the whole page, so both are put back around each test.
 */
import type { IRequestConfig } from 'angular';
import { TestBed } from '@angular/core/testing';
import { PolyfillService, type ServiceName } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import { dateHabits } from '../dates/date-habits';
import { i18nModule } from './i18n.module';
import { I18nService } from './i18n.service';
import { tableNow } from './languages';
import { languageNow } from './translation';

const app = (url_name: string, language: string) => ({ url_name, language, languages: [] });

function bothLayers() {
  const $stateParams: { appUrl?: string } = {};
  // `older` is declared further down: this works because get() reads it only when called.
  const polyfill = { get: (name: ServiceName) => older.get(name) };
  TestBed.configureTestingModule({
    providers: [{ provide: PolyfillService, useValue: polyfill }],
  });
  const older = olderLayer({
    modules: [i18nModule.name],
    fakes: { $stateParams, $$angularInjector: { get: (type: never) => TestBed.inject(type) } },
  });
  // The first digest calls a new watch with equal values, which the listener in i18nModule
  // ignores. Without it here, the first open() would be that ignored call.
  older.check();
  return {
    older,
    i18n: TestBed.inject(I18nService),
    open: (appUrl: string) => {
      $stateParams.appUrl = appUrl;
      older.check();
    },
    // Sends an empty request through the interceptor and reads the header that it adds.
    requested: () => {
      const request: IRequestConfig = { method: 'GET', url: '' };
      return older.get('$txLanguageInterceptor').request(request).headers!['Accept-Language'];
    },
    // The places that showTexts() sets together; all('fr') is the matching expectation.
    shown: () => [languageNow(), dateHabits.language, document.documentElement.lang],
  };
}

const all = (code: string) => Array(3).fill(code);

describe('the language of an event', () => {
  beforeEach(() => localStorage.clear());
  // The promise is returned, so the next test starts only when English is back.
  afterEach(() => TestBed.inject(I18nService).showTexts('en'));

  it('is the one stored on this device, else the event’s own', async () => {
    const { i18n, requested, shown } = bothLayers();
    expect(requested()).toBe('en-gb');
    const first = i18n.initialiseAppLanguage(app('demo', 'fr'));
    // Checked before the wait on purpose: setLanguage() changes the header before it loads any
    // texts.
    expect(requested()).toBe('fr');
    await first;
    expect(shown()).toEqual(all('fr'));

    await i18n.setLanguage('demo', 'de');
    await i18n.initialiseAppLanguage(app('demo', 'fr'));
    expect([i18n.getLanguage('demo'), requested(), ...shown()]).toEqual(['de', 'de', ...all('de')]);

    // With neither a stored choice nor a language of its own, the event leaves everything as it
    // was, and nothing is stored.
    await i18n.initialiseAppLanguage(app('other', ''));
    expect(i18n.getLanguage('other')).toBeUndefined();
  });

  it('shows in English when it has no texts, and is asked of the server all the same', async () => {
    const { i18n, requested, shown } = bothLayers();
    await i18n.setLanguage('demo', 'cy');
    expect([requested(), ...shown()]).toEqual(['cy', ...all('en')]);
  });

  it('is the last one chosen, however their texts arrive', async () => {
    const { i18n, shown } = bothLayers();
    await i18n.setLanguage('demo', 'sv');
    // English is there from the start, while Polish may have to be loaded. When its table comes
    // later, showTexts() finds that `wanted` is 'en' and drops it.
    await Promise.all([i18n.setLanguage('demo', 'pl'), i18n.setLanguage('demo', 'en')]);
    expect(shown()).toEqual(all('en'));
  });

  it('is spoken before the first event is there, and waits while another one stands', async () => {
    const { i18n, shown } = bothLayers();
    localStorage.setItem('language-demo', '{"$$_":"de"}');
    localStorage.setItem('language-other', '{"$$_":"fr"}');
    await i18n.prepare('demo');
    expect(shown()).toEqual(all('de'));
    await i18n.initialiseAppLanguage(app('demo', 'en'));
    // An event has been shown by now, so prepare() only loads the French table and the page stays
    // German.
    await i18n.prepare('other');
    expect(shown()).toEqual(all('de'));
  });

  it('follows the attendee from event to event', async () => {
    const { i18n, open, older, requested, shown } = bothLayers();
    localStorage.setItem('language-arabic', '{"$$_":"ar"}');
    open('arabic');
    expect(requested()).toBe('ar');
    const { host } = older.render(
      `<div translate-classes class="page">{{ 'AGENDA_NAV_FILTER' | translate }}</div>`,
    );
    expect(host.className).toContain('translate-ar');
    await vi.waitFor(() => expect(shown()).toEqual(all('ar')));
    const { AGENDA_NAV_FILTER } = tableNow('ar')!;
    await vi.waitFor(() => expect(host.textContent).toBe(AGENDA_NAV_FILTER));

    await i18n.setLanguage('arabic', 'it');
    // The class is changed by a watch, so it takes a digest to follow the new choice.
    older.check();
    expect(host.className).not.toContain('translate-ar');
    expect(host.className).toContain('translate-it');
    expect(host.className).toContain('page');

    open('new');
    // An event without a choice resets the header, but the watch calls showTexts() only for a
    // code, so the page stays Italian.
    expect([requested(), shown()[0]]).toEqual(['en-gb', 'it']);
  });
});
