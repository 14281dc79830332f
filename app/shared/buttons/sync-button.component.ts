import type { IOnChangesObject, IPromise } from 'angular';
import { Component, inject } from '@app/kit';
import style from './sync-button.component.css';
import template from './sync-button.component.html';

/** A button that is busy, and cannot be pressed again, until what it started has settled. */
@Component({
  selector: 'txSyncButton',
  template,
  style,
  inputs: {
    txClick: '&',
    theme: '@',
    icon: '@',
    tooltip: '@',
    buttonText: '@',
    promise: '<?',
  },
})
export class SyncButtonComponent {
  txClick!: (locals: { $event: Event }) => unknown;
  theme?: string;
  icon?: string;
  tooltip?: string;
  /** A translation key. */
  buttonText?: string;
  /** Work that was started elsewhere, or a list of such. */
  promise?: unknown;

  private readonly $q = inject('$q');
  private running = 0;

  $onChanges({ promise }: IOnChangesObject): void {
    if (!promise?.currentValue) return;
    this.waitFor(this.$q.all([this.promise].flat())).catch(() => undefined);
  }

  getIcon(): string {
    return this.icon || 'sync';
  }

  getTooltip(): string | undefined {
    return this.tooltip;
  }

  /** A text names the button by itself. */
  getLabel(): string | undefined {
    return this.buttonText ? undefined : this.tooltip || 'refresh';
  }

  getClass(): string | undefined {
    return this.theme && `md-${this.theme}`;
  }

  isSynching(): boolean {
    return this.running > 0;
  }

  onClick($event: Event): IPromise<unknown> {
    $event.stopPropagation();
    $event.preventDefault();
    return this.waitFor(this.$q.resolve().then(() => this.txClick({ $event })));
  }

  private waitFor(work: IPromise<unknown>): IPromise<unknown> {
    this.running++;
    return work.finally(() => this.running--);
  }
}
