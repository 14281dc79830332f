import type { Observable } from 'rxjs';
import type { App } from '@app/data/app/app.models';
import type { AppThemeRecord } from '@app/shared/theme/theme.models';
import type { ModuleRecord } from '@app/shell/modules/modules.models';

/** What the frame needs of the event's shell, `require: { txApp: '^txApp' }`. */
export interface Shell {
  readonly modules?: Observable<readonly ModuleRecord[]>;
  getApp(): App | undefined;
  getTheme(): Partial<AppThemeRecord>;
  goHome(): void;
  login(): void;
  logout(): void;
}

/** An event of one page needs no menu. A module that is not active is listed, but is no reason for one. */
export function needsMenu(modules: readonly ModuleRecord[]): boolean {
  const isOpen = (module: ModuleRecord) => module.is_visible && module.is_active !== false;
  return modules.filter(isOpen).length > 1;
}
