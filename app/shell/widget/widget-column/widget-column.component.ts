import { Component, inject } from '@app/kit';
import style from './widget-column.component.css';
import template from './widget-column.component.html';

/** A tile: its picture, or the event's colour, and a caption. */
@Component({
  selector: 'txWidgetColumn',
  inputs: { text: '@', name: '@', image: '@', flex: '@', isOpen: '<' },
  require: { row: '^txWidgetRow' },
  template,
  style,
})
export class WidgetColumnComponent {
  text?: string;
  /** What it is called where its picture cannot be seen. */
  name?: string;
  image?: string;
  /** Its share of the row's width, in percent. */
  flex?: string;
  /** Whether a tap leads anywhere. */
  isOpen?: boolean;
  private readonly element = inject('$element');

  $onChanges(): void {
    this.element.css('width', `${this.flex}%`);
  }
}
