import { inject, type Token } from '@app/kit';
import type { ModelClass } from '@app/data/models/model';

/**
 * What organisers let attendees see of people and companies: a directive with the value "email|phone" shows its
 * element while one of both may be seen, or while nobody has said what may.
 */
export abstract class FieldVisibilityDirective<Flags extends object> {
  private readonly txApp!: { getUrlName(): string };
  private readonly element = inject('$element');
  private readonly fields: readonly string[];
  private readonly flags: ModelClass<Flags>['cache'];

  constructor(type: Token<ModelClass<Flags>>, attribute: string) {
    this.fields = String(inject('$attrs')[attribute]).split('|');
    this.flags = inject(type).cache;
  }

  $doCheck(): void {
    const flags = this.flags.single(this.txApp.getUrlName()) as Record<string, unknown> | undefined;
    const isShown = !flags || this.fields.some((field) => flags[field] === true);
    this.element.toggleClass('ng-hide', !isShown);
  }
}
