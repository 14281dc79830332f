import { Component } from '@app/kit';
import style from './widget-row.component.css';

/** Tiles side by side; its class, which an event's own styles know, fixes their height. */
@Component({
  selector: 'txWidgetRow',
  inputs: { height: '@' },
  transclude: true,
  template: '<div class="row" ng-class="$ctrl.getClass()" ng-transclude></div>',
  style,
})
export class WidgetRowComponent {
  height!: string;

  getClass(): string[] {
    return [`widget-row-${this.height}`];
  }
}
