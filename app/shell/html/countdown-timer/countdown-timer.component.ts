import { Component, lifetime } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import style from './countdown-timer.component.css';
import template from './countdown-timer.component.html';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Counts down to the event's start, then hides. Organisers place it in their own pages. */
@Component({
  selector: 'txCountdownTimer',
  // A dialog stands outside of the event's frame: there it stays hidden.
  require: { txApp: '?^^txApp' },
  template,
  style,
})
export class CountdownTimerComponent {
  txApp?: Pick<AppComponent, 'getApp'> | null;
  isVisible = false;
  columns = ['Days', 'Hours', 'Minutes', 'Seconds'].map((title) => ({ title, value: 0 }));
  private readonly life = lifetime();

  $onInit(): void {
    this.render();
    this.life.every(SECOND, () => this.render());
  }

  private render(): void {
    const left = Number(this.txApp?.getApp()?.start) - Date.now();
    this.isVisible = left > 0;
    if (!this.isVisible) return;
    const values = [
      Math.floor(left / DAY),
      Math.floor((left % DAY) / HOUR),
      Math.floor((left % HOUR) / MINUTE),
      // Rounded up, so that the last second is seen: a full minute may read "60".
      Math.ceil((left % MINUTE) / SECOND),
    ];
    this.columns.forEach((column, index) => (column.value = values[index]!));
  }
}
