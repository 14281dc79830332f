import { Component, inject, lifetime, outsidePage } from '@app/kit';
import { formatDate } from '@app/shared/dates/dates';
import '@app/shared/menu/tab.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import { daysOf, endOfNight, latestDay } from '../agenda-days';
import type { Session } from '../sessions.models';
import { onSwipe } from './swipe';
import template from './day-tabs.component.html';
import style from './day-tabs.component.css';

/** One tab for each day of an agenda. A sideways swipe over the screen leads to the next day or back. */
@Component({
  selector: 'txAgendaDatepicker',
  inputs: { sessions: '<', ngValue: '<?', onSelect: '&' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class DayTabsComponent {
  sessions!: readonly Session[];
  /** The selected day. */
  ngValue?: number;
  onSelect!: (given: { date: number }) => void;
  txApp!: AppComponent;

  dates: readonly number[] = [];
  selectedIndex = -1;
  private morning = Infinity;

  private readonly host = inject('$element')[0]!;
  private readonly screen = this.host.closest('[tx-scroll-container]') ?? this.host;

  constructor() {
    onSwipe(this.screen, lifetime(), (step) => this.select(this.selectedIndex + step));
  }

  $onChanges(): void {
    this.dates = daysOf(this.sessions, this.ngValue, this.getZone());
    this.selectedIndex = this.dates.indexOf(this.ngValue!);
    const latest = this.getLatestTab();
    if (this.ngValue === undefined && latest !== undefined) this.onSelect({ date: latest });
    // Once the digest has drawn the tabs.
    outsidePage(() => requestAnimationFrame(() => this.showSelectedTab()));
  }

  $onInit(): void {
    this.morning = endOfNight(Date.now(), this.getZone());
  }

  /** The page may stay open over night. */
  $doCheck(): void {
    if (Date.now() < this.morning) return;
    this.morning = endOfNight(Date.now(), this.getZone());
    this.select(this.dates.indexOf(this.getLatestTab()!));
  }

  getLatestTab(): number | undefined {
    return latestDay(this.dates, Date.now());
  }

  getFriendlyLabel(day: number): string {
    return formatDate(day, 'DD MMM', this.getZone());
  }

  select(index: number): void {
    const date = this.dates[index];
    if (date === undefined || date === this.ngValue) return;
    this.onSelect({ date });
    // Each day starts at its top; 0 is a place that the screen does not remember.
    this.screen.scrollTop = 1;
  }

  private showSelectedTab(): void {
    const tab = this.host.querySelector<HTMLElement>('[aria-selected=true]');
    const row = tab?.parentElement;
    if (!tab || !row) return;
    row.scrollTo?.({ left: tab.offsetLeft - (row.clientWidth - tab.clientWidth) / 2 });
  }

  private getZone(): string | undefined {
    return this.txApp.getApp()?.timezone;
  }
}
