import type { Observable } from 'rxjs';
import { Component } from '@app/kit';
import type { AppLimitationsRecord, AppRecord } from '@app/data/app/app.models';
import type { AppThemeRecord } from '@app/shared/theme/theme.models';
import type { ModuleRecord } from '@app/shell/modules/modules.models';

interface Shell {
  modules: Observable<readonly ModuleRecord[]>;
  getApp(): Partial<AppRecord> | undefined;
  getAppLimitations(): Partial<AppLimitationsRecord> | undefined;
  getTheme(): Partial<AppThemeRecord>;
  getUrlName(): string;
  goHome(): void;
  login(): void;
  logout(): void;
}

let current: Partial<Shell> = {};

/** What `<tx-app>` gives to the screens inside it, in place of the event's whole frame. */
export function shell(given: Partial<Shell>): void {
  current = given;
}

@Component({ selector: 'txApp', transclude: true, template: '<div ng-transclude></div>' })
export class ShellStandIn {
  constructor() {
    Object.assign(this, current);
  }
}

/** Stands in for the module's frame: `<tx-module record="..">`. */
@Component({
  selector: 'txModule',
  transclude: true,
  template: '<div ng-transclude></div>',
  inputs: { record: '<' },
})
export class ModuleStandIn {
  record!: ModuleRecord;

  getModule(): ModuleRecord {
    return this.record;
  }
}
