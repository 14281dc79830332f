import { filter, from, map, switchMap, timer, type Observable, type Subscription } from 'rxjs';
import { Component, inject, later, lifetime, outsidePage } from '@app/kit';
import { $txAppLimitations, App, type AppLimitationsRecord } from '@app/data/app/app.models';
import { BrowserVisibilityService } from '@app/data/device/browser-visibility.service';
import { isNative } from '@app/data/device/native';
import { BootstrapperService } from '@app/data/loading/bootstrapper.service';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { FETCH_WINDOW } from '@app/data/loading/throttle';
import { inTime } from '@app/data/loading/wait';
import '@app/data/realtime/ably-messaging.service';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { dateHabits } from '@app/shared/dates/date-habits';
import '@app/shared/frame';
import { AppTheme, type AppThemeRecord } from '@app/shared/theme/theme.models';
import { GoogleAnalyticEventType } from '../analytics/analytics-events';
import type { AnalyticsNode } from '../analytics/analytics-node';
import { UrlHandlerService } from '../links/url-handler.service';
import { homepageId } from '../modules/module.service';
import { Module } from '../modules/modules.models';
import { AppRoutes, ModulesRoutes } from '../routing/routes';
import { SignedOutService } from './signing-out';
import template from './app.component.html';
import style from './app.component.css';

/** How often the event's records are written to the device. */
const SNAPSHOT_INTERVAL = 5000;
/** How far apart phones ask anew: a hall that wakes up at once must not ask for everything at once. */
const SPREAD = 30_000;
/** Each phone misses messages while it is locked, a hundred times a day. This old, the event's lists are read again. */
const OLD = 15 * 60_000;
/** How long a sign-out waits for what is still to be saved. */
const LONGEST_SENDING = 5000;

/**
 * The frame of one event. It stands while the attendee is in the event, and every screen inside finds the
 * event's record here: `require: { txApp: '^txApp' }`.
 */
@Component({ selector: 'txApp', inputs: { urlName: '@' }, template, style })
export class AppComponent {
  urlName!: string;
  app?: App;
  /** The event's modules, as they change. */
  modules?: Observable<readonly Module[]>;
  private popups?: Subscription;
  private ready = false;
  private isSigningOut = false;
  private user?: string;

  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly App = inject(App);
  private readonly AppTheme = inject(AppTheme);
  private readonly Limitations = inject($txAppLimitations);
  private readonly Module = inject(Module);
  private readonly analytics = new (inject('$txAnalytics'))();
  private readonly access = inject('$txAuthAccess');
  private readonly alerts = inject('$txAlertService');
  private readonly alertMessages = inject('alertsService');
  private readonly bundles = inject(BootstrapperService);
  private readonly caches = inject('ResourceCache');
  private readonly deeplinks = later('deeplinksService');
  private readonly dialogs = inject('$txDialog');
  private readonly languages = inject('i18nService');
  private readonly life = lifetime();
  private readonly links = inject(UrlHandlerService);
  private readonly loader = inject('$txBootstrapper');
  private readonly login$ = inject('LoginRoutes');
  private readonly messages = inject('ablyMessagingService');
  private readonly navigation = inject('$txNavigation');
  private readonly offline = inject('$txOfflineCache');
  private readonly passcode = inject('$txPasscodeToken');
  private readonly realtime = inject('$txAbly');
  private readonly signedOut = inject(SignedOutService);
  private readonly terms = inject('tosUserService');
  private readonly title = inject('$txThemeTitle');
  private readonly token = inject('$txAuthToken');
  private readonly drafts = inject(DraftsService);
  private readonly visibility = inject(BrowserVisibilityService);

  $onInit(): void {
    if (!this.urlName || this.urlName === 'null') return;
    this.app = this.getAppFromCache();
    if (this.app) {
      void this.languages.initialiseAppLanguage(this.app);
      if (isNative()) void this.followDeeplinks(this.app);
    }
    this.navigation.reset();
    this.analytics.setTitle('app').setTitleValue(this.urlName);
    this.$doCheck();
    void this.askForTerms();
    this.links.setBaseUrl(this.app?.custom_domains);
    this.keepFresh();
    outsidePage(() => this.life.every(SNAPSHOT_INTERVAL, () => this.save()));
    this.life.follow(this.visibility.isVisible$, (isVisible) => isVisible || this.save());
    this.life.follow(
      this.messages.initialise(),
      () => this.messages.connectToPublicChannel(this.urlName),
      (error) => console.error(error),
    );
    this.ready = true;
  }

  $doCheck(): void {
    this.app = this.getAppFromCache();
    dateHabits.has24Hours = !!this.app?.twenty_four_hour_time;
    // The event's record may have come after this screen.
    if (this.app?.language && !this.languages.getLanguage(this.urlName)) {
      void this.languages.setLanguage(this.urlName, this.app.language);
    }
    this.modules ??= this.getModules$();
    this.popups ??= this.app && this.followAlerts(this.app);
    this.title.setTitle(this.getAppTitle());
    const user = this.getUsername();
    if (user !== this.user) {
      this.user = user;
      if (user) this.analytics.emit(GoogleAnalyticEventType.EnterLoggedInUser, user);
    }
  }

  getApp(): App | undefined {
    return this.app;
  }

  getUrlName(): string {
    return this.urlName;
  }

  getAppFromCache(): App | undefined {
    return this.App.cache.single(this.urlName);
  }

  getModules$(): Observable<readonly Module[]> | undefined {
    if (!this.app) return undefined;
    return this.Module.cache.observer.pipe(
      map(() => this.Module.cache.query({ app: this.urlName })),
    );
  }

  getTheme(): Partial<AppThemeRecord> {
    return (this.app && this.AppTheme.of(this.app)) ?? NO_THEME;
  }

  getAppLimitations(): AppLimitationsRecord | undefined {
    return this.Limitations.cache.single(this.urlName);
  }

  getAppTitle(): string | undefined {
    return this.app?.name;
  }

  getUsername(): string | undefined {
    return this.token.getUsername();
  }

  getAnalytics(): AnalyticsNode {
    return this.analytics;
  }

  /** Whether the event may be seen: neither a login nor a passcode is missing. */
  hasAccess(): boolean {
    return !this.access.isLoginRequired(this.app) && !this.access.isPasscodeRequired(this.app);
  }

  isReady(): boolean {
    return this.ready && !!this.app;
  }

  isFailedToLoad(): boolean {
    return this.ready && !this.app;
  }

  /** False while another event is being started: this one's records are then out of reach. */
  isCacheCorrect(): boolean {
    return this.offline.getBlock() === this.urlName;
  }

  login(): void {
    void this.$state.go(this.login$.LOGIN);
  }

  async logout(): Promise<void> {
    if (this.isSigningOut) return;
    this.isSigningOut = true;
    const maySignOut = await this.mayForgetDrafts();
    this.isSigningOut = false;
    if (!maySignOut) return;
    this.analytics.emit(GoogleAnalyticEventType.Logout, this.getUsername());
    if (this.app) this.passcode.clear(this.app.url_name);
    this.drafts.forget();
    this.token.clear();
    if (!this.signedOut.leavePrivateScreen()) this.reload();
  }

  goHome(): void {
    const id = homepageId(this.app);
    if (id !== undefined) void this.$state.go(ModulesRoutes.APP_MODULE, { id });
  }

  checkHomepage(): void {
    if (this.$state.current.name === AppRoutes.APP) this.goHome();
  }

  reload(): void {
    void this.$state.reload();
  }

  /** What could not be saved so far needs the login, and goes with it. */
  private async mayForgetDrafts(): Promise<boolean> {
    const sent = this.drafts.sendLeft().then(() => true);
    if (await inTime(sent, LONGEST_SENDING).catch(() => false)) return true;
    const { $translate } = this;
    const title = $translate.instant('APP_SIDEBAR_RIGHT_LOGOUT');
    const content = $translate.instant('NOTES_NOT_UPLOADED');
    return this.dialogs.confirm({ title, content }).then(
      () => true,
      () => false,
    );
  }

  private followAlerts(app: App): Subscription {
    this.alertMessages.listenForAlerts(this.urlName);
    const popups = this.alerts.setAlertObservable(app);
    this.life.onEnd(() => popups.unsubscribe());
    return popups;
  }

  /** Only a phone hands links to the page. */
  private async followDeeplinks(app: App): Promise<void> {
    await import('../links/deeplinks.service');
    this.deeplinks().setUpRoutes(app);
  }

  /** Screens ask for their own records when they open, and again after a pause in which messages were missed. */
  private keepFresh(): void {
    const joined = afterFirstScreen().then(() => this.realtime.whenJoined(this.urlName));
    // No screen asks for all that it shows of other features.
    this.life.follow(from(joined), () => this.load((app) => this.loader.join(app)));
    const missed$ = messagesMissed$.pipe(filter((channel) => channel === this.urlName));
    this.life.follow(missed$, () => this.load((app) => this.loader.frame(app)));
    const rest$ = missed$.pipe(
      map(() => this.bundles.getAge(this.urlName)),
      // The event has just begun to load.
      filter((age) => age > FETCH_WINDOW),
      switchMap((age) => timer(Math.max(0, OLD - age) + Math.random() * SPREAD)),
    );
    this.life.follow(rest$, () => this.load((app) => this.bundles.full(app)));
    // After a sign-in the event opens anew, and goes on with what loads.
    this.life.onEnd(() => this.$state.params['appUrl'] === this.urlName || this.loader.end());
  }

  /** The frame shows what is there, and follows as lists arrive. */
  private load(read: (app: string) => PromiseLike<unknown>): void {
    if (!this.access.isLoginRequired(this.app)) read(this.urlName).then(undefined, () => undefined);
  }

  /** Who declines the terms is signed out, and may then have no access. */
  private async askForTerms(): Promise<void> {
    const mayStay = await this.terms.checkAndShowDialog().catch(() => true);
    if (!mayStay) this.signedOut.leavePrivateScreen();
  }

  private save(): void {
    // Answers and messages may still come after somebody has signed out.
    const forVisitors = this.access.isLoginRequired(this.app);
    this.caches
      .saveOffline(this.urlName, forVisitors)
      .catch((error: unknown) =>
        console.error('The event could not be saved for an offline start.', error),
      );
  }
}

const NO_THEME = {};
