/*
 * Models places on a page as nodes linked to their parents, so that an event can be reported with
 * the path of places around it. A node holds a title, a value and a subtitle, and $getCategory()
 * joins them from the outermost parent inwards. emit() puts the user in front and passes the
 * result to the tracker.
 */
import { inject, later, provide } from '@app/kit';
import type { AnalyticsEvent } from './analytics-events';
import { sendEvent } from './tracker';

declare module '@app/kit' {
  interface Services {
    $txAnalytics: new () => AnalyticsNode;
  }
}

/**
 * A place on the page. Its category names the places around it, then itself, as in
 * "app(demo).module(24).people_list_item(5)".
 */
export abstract class AnalyticsNode {
  private title?: string;
  private title_value?: string;
  private subtitle?: string;
  private parent?: AnalyticsNode;

  abstract createChild(): AnalyticsNode;
  abstract emit(event: AnalyticsEvent, label?: string): void;

  getParent(): AnalyticsNode | undefined {
    return this.parent;
  }

  /**
   * The setters return the node itself, so that a new one can be set up and emitted in one chain.
   */
  setParent(parent: AnalyticsNode | undefined): this {
    this.parent = parent;
    return this;
  }

  getTitle(): string | undefined {
    return this.title;
  }

  setTitle(title: string | undefined): this {
    this.title = title;
    return this;
  }

  getTitleValue(): string | undefined {
    return this.title_value;
  }

  setTitleValue(value: string | undefined): this {
    this.title_value = value;
    return this;
  }

  getSubtitle(): string | undefined {
    return this.subtitle;
  }

  setSubtitle(subtitle: string | undefined): this {
    this.subtitle = subtitle;
    return this;
  }

  /**
   * A node 'list' with subtitle 'end' below module(3) gives "module(3)." and then
   * "module(3).list.end". With only a subtitle there is no text before it, and so no dot.
   */
  $getCategory(): string {
    let category = this.parent ? `${this.parent.$getCategory()}.` : '';
    category += this.title ?? '';
    if (this.title_value) category += `(${this.title_value})`;
    if (this.subtitle) category += `${category && '.'}${this.subtitle}`;
    return category;
  }
}

provide('$txAnalytics', () => {
  const $log = inject('$log');
  const login = later('$txAuthToken');

  // Made inside the factory so that all nodes share its services and can be created with a bare
  // new Node().
  return class Node extends AnalyticsNode {
    createChild(): AnalyticsNode {
      return new Node().setParent(this);
    }

    emit(event: AnalyticsEvent, label?: string): void {
      // Asked at each event, not when the node is made: whoever signs in later is still named.
      const username = login().getUsername();
      const category = `${username ? `user(${username}).` : ''}${this.$getCategory()}`;
      sendEvent(category, event, label);
      $log.log('$txAnalytics', 'emit()', category, event, label);
    }
  };
});
