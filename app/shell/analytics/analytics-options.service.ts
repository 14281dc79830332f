/*
 * Builds the plain records that AnalyticsService.emit() takes, one shape for views and clicks.
 * Nothing is sent here.
 */
import { Injectable } from '@angular/core';
import { GoogleAnalyticEventType } from './analytics-events';

export interface AnalyticsItem {
  key: string;
  value?: unknown;
}

export interface AnalyticsOption {
  event: 'VIEW' | 'CLICK';
  item: AnalyticsItem;
  label?: string;
}

/** Describes an event for AnalyticsService. */
@Injectable({ providedIn: 'root' })
export class AnalyticsOptionsService {
  viewPage(key: string, value: string | number, label?: string): AnalyticsOption {
    return this.createOptions(GoogleAnalyticEventType.View, key, value, label);
  }

  clickItem(key: string, value: string | number, label?: string): AnalyticsOption {
    return this.createOptions(GoogleAnalyticEventType.Click, key, value, label);
  }

  createOptions(
    event: AnalyticsOption['event'],
    key: string,
    value: string | number,
    label?: string,
  ): AnalyticsOption {
    // The value becomes text because the service leaves out of the category whatever is not a
    // non-empty string: 1 is written as '1', and 0 still counts as '0'.
    return { event, item: { key, value: value.toString() }, label };
  }
}
