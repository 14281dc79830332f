import { Directive, inject, lifetime, outsidePage } from '@app/kit';
import { GoogleAnalyticEventType, type AnalyticsEvent } from './analytics-events';
import type { AnalyticsNode } from './analytics-node';

export interface AnalyticsOptions {
  label: string;
  label_value: string | number | undefined;
  event: AnalyticsEvent;
  parent?: AnalyticsNode;
}

/**
 * Makes its element a place that analytics know:
 * `<a tx-analytics tx-analytics-label="map" tx-analytics-label-value="{{ id }}" tx-analytics-on="click">`
 */
@Directive({
  selector: 'txAnalytics',
  inputs: {
    label: '@txAnalyticsLabel',
    labelValue: '@txAnalyticsLabelValue',
    on: '@txAnalyticsOn',
  },
  require: { parent: '?^^txAnalytics' },
})
export class AnalyticsDirective {
  label?: string;
  labelValue?: string;
  on?: 'click' | 'view';
  parent?: AnalyticsDirective | null;

  private readonly Node = inject('$txAnalytics');
  private readonly element = inject('$element');
  private readonly life = lifetime();
  private readonly node = new this.Node();

  $onInit(): void {
    this.node.setTitle(this.label).setParent(this.parent?.getAnalytics());
    if (this.on === 'click') {
      this.element.on('click', () => this.node.emit(GoogleAnalyticEventType.Click));
    } else if (this.on === 'view') {
      // On the next turn, when the values are in.
      outsidePage(() => this.life.after(0, () => this.node.emit(GoogleAnalyticEventType.View)));
    }
  }

  $onChanges(): void {
    this.node.setTitleValue(this.labelValue);
  }

  getAnalytics(): AnalyticsNode {
    return this.node;
  }

  /** For what happens inside this element without an element of its own. */
  createAnalytics({ label, label_value, event, parent }: AnalyticsOptions): void {
    const value = label_value == null ? undefined : String(label_value);
    new this.Node().setTitle(label).setTitleValue(value).setParent(parent).emit(event);
  }
}
