import { Directive, inject } from '@app/kit';
import type { AppLimitationsRecord, AppRecord } from '@app/data/app/app.models';

type Switches = Pick<AppRecord, 'can_chat' | 'meetings_enabled'>;

/**
 * Hides what the event has switched off: `tx-if-limitations="chat|meetings"` shows its element when one of
 * these is on, with `tx-if-limitations-invert` beside it when none is.
 */
@Directive({ selector: 'txIfLimitations', require: { txApp: '^txApp' } })
export class IfLimitationsDirective {
  private readonly txApp!: {
    getApp(): Switches | undefined;
    getAppLimitations(): AppLimitationsRecord | undefined;
  };
  private readonly element = inject('$element');
  private readonly meetingPlaces = inject('$txMeetingsLocations').cache;
  private readonly attributes = inject('$attrs');
  private readonly flags = String(this.attributes['txIfLimitations']).split('|');
  private readonly inverted = 'txIfLimitationsInvert' in this.attributes;

  $doCheck(): void {
    const app = this.txApp.getApp();
    const limitations = this.txApp.getAppLimitations();
    const isShown =
      !app ||
      !limitations ||
      this.flags.some((flag) => this.isOn(flag, app, limitations)) !== this.inverted;
    this.element.toggleClass('ng-hide-limitations', !isShown);
  }

  private isOn(flag: string, app: Switches, limitations: AppLimitationsRecord): boolean {
    if (flag === 'chat') return app.can_chat;
    if (flag === 'meetings') return app.meetings_enabled && this.meetingPlaces.query().length > 0;
    return limitations[flag] === true;
  }
}
