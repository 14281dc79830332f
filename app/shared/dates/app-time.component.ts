import type { INgModelController } from 'angular';
import { Component, inject } from '@app/kit';
import { formatTime, type Clock } from './dates';

/** `<tx-app-time ng-model="session.start">`: a time of day by the event's clock. */
@Component({ selector: 'txAppTime', require: { model: 'ngModel', txApp: '^txApp' } })
export class AppTimeComponent {
  private readonly element = inject('$element');
  private readonly model!: INgModelController;
  private readonly txApp!: { getApp(): Clock | undefined };
  private shown = '';

  $doCheck(): void {
    const text = formatTime(this.model.$modelValue, this.txApp.getApp());
    if (text !== this.shown) this.element.text((this.shown = text));
  }
}
