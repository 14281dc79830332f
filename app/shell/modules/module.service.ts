import { map, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { hasScreen } from './module-types';
import { Module } from './modules.models';

type Listed = Pick<Module, 'id' | 'order'>;

/** The event's first screen, given as a module's record or as its id. */
export function homepageId(app?: Pick<AppRecord, 'homepage'>): number | undefined {
  const homepage = app?.homepage;
  return typeof homepage === 'object' ? homepage?.id : homepage;
}

@Injectable()
export class ModuleService {
  private readonly Module = inject(Module);
  readonly items$: Observable<readonly Module[]> = this.Module.cache.observer;

  filterById<T extends Listed>(list: readonly T[], id: number): T | undefined {
    return list.find((module) => module.id === id);
  }

  order<T extends Listed>(list: readonly T[]): T[] {
    return [...list].sort((a, b) => a.order - b.order);
  }

  isInApp(module: Pick<Module, 'app'>, urlName: string): boolean {
    return module.app === urlName;
  }

  getModulesForApp(app: string | Pick<AppRecord, 'url_name'>): Module[] {
    const urlName = typeof app === 'string' ? app : app.url_name;
    return this.order(this.Module.cache.query({ app: urlName }));
  }

  /** What an event opens with: its homepage, or when that is gone the first module of the menu. */
  getFirst(app: Pick<AppRecord, 'url_name' | 'homepage'>): Module | undefined {
    const modules = this.getModulesForApp(app).filter(({ type }) => hasScreen(type));
    const homepage = homepageId(app);
    return (
      modules.find(({ id }) => id === homepage) ??
      modules.find(({ is_visible, is_active }) => is_visible && is_active !== false)
    );
  }

  /** The module of that id: now if it is there, and after each change. */
  follow(id: number): Observable<Module | undefined> {
    return this.items$.pipe(map((modules) => this.filterById(modules, id)));
  }
}
