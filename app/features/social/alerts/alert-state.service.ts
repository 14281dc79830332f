import { debounceTime, filter, type Observable, type Subscription } from 'rxjs';
import { derived, inject, Injectable, watched } from '@app/kit';
import { App } from '@app/data/app/app.models';
import '@app/data/loading/resource.service';
import { isSamePerson } from '@app/data/people/people.models';
import { OwnPersonService } from '@app/features/account/profile';
import './alert-dialog/alert-dialog.service';
import { Alert } from './alerts.models';
import { AlertRoutes } from './alerts.routes';

declare module '@app/kit' {
  interface Services {
    $txAlertService: AlertStateService;
  }
}

/** Where this device keeps the ids of read alerts, whoever read them. */
const READ = 'alert:read';
const NONE: readonly number[] = [];
const NO_ALERTS: readonly Alert[] = [];

/** Alerts come and change in bursts: one look at them serves for all. */
const QUIET = 500;
/** A browser's timer for more than 24 days would end at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

/**
 * Judges each alert for whoever holds the device: whether it is due, meant for them, read and archived. Popup, counts
 * and lists all follow from that.
 */
@Injectable('$txAlertService')
export class AlertStateService {
  /** What was last found for the popup. */
  dialogAlerts: readonly Alert[] = [];

  private readonly $state = inject('$state');
  private readonly Alert = inject(Alert);
  private readonly access = inject('$txAuthAccess');
  private readonly apps = inject(App).cache;
  private readonly dialog = inject('alertDialog');
  private readonly own = inject(OwnPersonService);
  private readonly storage = inject('$txTokenStorage');
  private readonly token = inject('$txAuthToken');

  /** Reads the event's alerts again. */
  readonly refreshCache = inject('$txResourceService').curryQueryResourceFetcher(this.Alert);

  private popups?: Subscription;
  private next?: ReturnType<typeof setTimeout>;
  /** Rises when another alert is due. */
  private turn = 0;
  private readonly sending = new Set<string>();

  /** The event's alerts: another list when one of them, the time or the person asks for another judgement. */
  private readonly toJudge = derived(
    () => {
      const { id, peoplegroups, read_alerts } = this.token.getPerson() ?? {};
      // Each answer of the server has lists of its own, though it may say the same.
      const person = [id, peoplegroups?.join(), read_alerts?.join()] as const;
      return [this.Alert.cache.query(), this.own.hasFailed, this.turn, ...person];
    },
    (alerts) => [...alerts],
  );

  private readonly countUnread = derived(
    () => {
      const { read_alerts, archived_alerts, peoplegroups } = this.token.getPerson() ?? {};
      const stored = this.getReadReceipts_cookies();
      return [this.toJudge(), stored, read_alerts, archived_alerts, peoplegroups];
    },
    (alerts) => alerts.filter((alert) => this.isUnread(alert)).length,
  );

  private readonly badge$ = watched(this.countUnread);

  private readonly popups$ = watched(this.toJudge).pipe(
    debounceTime(QUIET),
    filter(() => this.isPersonKnown()),
  );

  constructor() {
    inject('$rootScope').$watch(this.toJudge, (alerts: Alert[]) => this.waitForNext(alerts));
  }

  filterDialogAlerts(alert: Alert): boolean {
    return (
      this.isAlertReady(alert) &&
      !this.isAlertRead(alert) &&
      this.checkAlertGroup(alert) &&
      alert.alert_type === 'popup' &&
      this.$state.current.name !== AlertRoutes.ALERTS_LIST
    );
  }

  /** From now on this event's alerts pop up, and no other's. */
  setAlertObservable(app: App): Subscription {
    const isClosed = () => {
      // The event may become a closed one meanwhile.
      const now = this.apps.single(app.url_name) ?? app;
      return this.access.isLoginRequired(now) || this.access.isPasscodeRequired(now);
    };
    this.popups?.unsubscribe();
    let isBusy = false;
    const popups = this.popups$.subscribe(async () => {
      if (isBusy) return;
      isBusy = true;
      await this.popUp(() => (popups.closed || isClosed() ? NO_ALERTS : this.findPopups(app)));
      isBusy = false;
    });
    this.popups = popups;
    this.popups.add(() => this.dialog.close());
    return this.popups;
  }

  isAlertReady({ start }: Alert): boolean {
    return +start < Date.now();
  }

  isAlertRead({ id }: Alert): boolean {
    return this.getReadReceipts().includes(id);
  }

  isAlertArchived({ id }: Alert): boolean {
    return !!this.token.getUsername() && this.getArchivedReceipts().includes(id);
  }

  /** The groups of whoever is signed in. */
  checkUserGroups(): readonly string[] | undefined {
    return this.token.getPerson()?.peoplegroups;
  }

  /** An alert for certain groups is for nobody else; one without is for everybody. */
  checkAlertGroup({ groups }: Alert): boolean {
    if (!groups?.length) return true;
    const own = (this.checkUserGroups() ?? []).map(String);
    // A group's own record may have a number beside the name by which people belong to it.
    const names = groups.flatMap((group) =>
      typeof group === 'object' ? [group.id, group.uuid] : group,
    );
    return names.some((name) => own.includes(String(name)));
  }

  /** How many alerts are unread: now, and whenever it is another number. */
  getBadge(): Observable<number> {
    return this.badge$;
  }

  getReadReceipts(): readonly number[] {
    return [...new Set([...this.getReadReceipts_cookies(), ...this.getReadReceipts_person()])];
  }

  /** The alerts read on this device. */
  getReadReceipts_cookies(): readonly number[] {
    const stored = this.storage.get(READ);
    // Anybody can change what a device keeps.
    return Array.isArray(stored) ? (stored as number[]) : NONE;
  }

  /** The alerts that the server knows to be read. */
  getReadReceipts_person(): readonly number[] {
    return this.token.getPerson()?.read_alerts ?? NONE;
  }

  getArchivedReceipts(): readonly number[] {
    return this.token.getPerson()?.archived_alerts ?? NONE;
  }

  getUnarchived(app: string): readonly Alert[] {
    return this.Alert.cache.query(
      { app },
      (alert) =>
        this.isAlertReady(alert) && this.checkAlertGroup(alert) && !this.isAlertArchived(alert),
    );
  }

  getArchived(app: string): readonly Alert[] {
    return this.Alert.cache.query(
      { app },
      (alert) => this.isAlertReady(alert) && this.isAlertArchived(alert),
    );
  }

  setAlertRead(alert: Alert): this {
    if (this.token.getPerson() && !this.getReadReceipts_person().includes(alert.id)) {
      void this.tellRead(alert);
    }
    const stored = this.getReadReceipts_cookies();
    if (!stored.includes(alert.id)) this.storage.put(READ, [...stored, alert.id]);
    return this;
  }

  clearAlertCookies(): this {
    this.storage.clear(READ);
    return this;
  }

  private findPopups({ url_name }: App): readonly Alert[] {
    return this.toJudge()
      .filter((alert) => alert.app === url_name && this.filterDialogAlerts(alert))
      .sort((a, b) => +b.start - +a.start);
  }

  /** What comes while a popup is open gets the next one. What was dismissed waits until something changes. */
  private async popUp(find: () => readonly Alert[]): Promise<void> {
    this.dialogAlerts = find();
    while (this.dialogAlerts.length > 0) {
      const shown = new Set(this.dialogAlerts.map(({ id }) => id));
      try {
        await this.dialog.show(this.dialogAlerts);
      } catch (error) {
        console.error(error);
      }
      // A dialog's buttons may lead to the list of alerts.
      await new Promise((resolve) => setTimeout(resolve, QUIET));
      this.dialogAlerts = find().filter(({ id }) => !shown.has(id));
    }
  }

  private isUnread(alert: Alert): boolean {
    return (
      !this.isAlertRead(alert) &&
      this.isAlertReady(alert) &&
      !this.isAlertArchived(alert) &&
      this.checkAlertGroup(alert)
    );
  }

  private async tellRead(alert: Alert): Promise<void> {
    const asked = this.token.getPerson();
    const key = `${alert.app}/${alert.id}`;
    if (this.sending.has(key)) return;
    this.sending.add(key);
    try {
      await alert.sendRead();
      const person = this.token.getPerson();
      if (isSamePerson(person, asked)) {
        person.read_alerts = [...this.getReadReceipts_person(), alert.id];
        this.token.setPerson(person);
      }
    } catch {
      // This device knows all the same that the alert was read.
    }
    this.sending.delete(key);
  }

  /** What somebody has read on another device stands in their profile, which may come later than the alerts. */
  private isPersonKnown(): boolean {
    return !this.token.isAuthenticated() || !!this.token.getPerson() || this.own.hasFailed;
  }

  private waitForNext(alerts: readonly Alert[]): void {
    clearTimeout(this.next);
    const waits = alerts.map(({ start }) => +start - Date.now()).filter((wait) => wait >= 0);
    if (waits.length === 0) return;
    const wait = Math.min(...waits, LONGEST_TIMER - 1);
    this.next = setTimeout(() => this.turn++, wait + 1);
  }
}
