import type { IPromise } from 'angular';
import { inject } from '@app/kit';
import { model, type Entity } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';
import type { ModuleType } from './module-types';

export type { ModuleType };

/** A part of an event that its menu can lead to. */
export interface ModuleRecord extends EventRecord {
  id: number;
  name: string;
  type: ModuleType;
  order: number;
  is_visible: boolean;
  is_active: boolean;
  icon_toggle: 'none' | 'text' | 'img';
  icon_text: string;
  icon_img: string | null;
  allow_banner_ads: boolean;
}

interface ModuleMethods {
  /** A font icon's name or a picture's address, whichever the organiser chose. */
  getIcon(): string | null;
  toggleVisibility(): IPromise<Module>;
}

export type Module = Entity<ModuleRecord, ModuleMethods>;

export const Module = model<ModuleRecord, ModuleMethods>('Module', {
  path: 'apps/:app/modules/:id/',
  cache: 'module',
  methods: () => {
    const $http = inject('$http');
    const $q = inject('$q');
    const api = inject('TarvixApi');
    return {
      getIcon() {
        return this.icon_toggle === 'text' ? this.icon_text : this.icon_img;
      },
      toggleVisibility() {
        const is_visible = !this.is_visible;
        const path = api.url('apps/:app/modules/:id/', { app: this.app, id: this.id });
        return $http.patch(path, { is_visible }).then(
          () => Object.assign(this, { is_visible }),
          (answer: { data: unknown }) => $q.reject(answer.data),
        );
      },
    };
  },
});
