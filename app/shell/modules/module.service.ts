import { map, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { Module } from './modules.models';

type Listed = Pick<Module, 'id' | 'order'>;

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

  /** The module of that id: now if it is there, and after each change. */
  follow(id: number): Observable<Module | undefined> {
    return this.items$.pipe(map((modules) => this.filterById(modules, id)));
  }
}
