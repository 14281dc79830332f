import { Component, inject, lifetime } from '@app/kit';
import { sizedImage } from '@app/shared/images/sized-image';
import type { ModuleRecord } from '@app/shell/modules/modules.models';
import type { Shell } from '../shell';
import template from './sidebar-left-items.component.html';

interface Row {
  id: number;
  name: string;
  icon?: string | null;
  image?: string;
}

/** The event's modules, and the way back to the portal that the attendee came from. */
@Component({ selector: 'txSidebarLeftItems', require: { txApp: '^txApp' }, template })
export class SidebarLeftItemsComponent {
  txApp!: Shell;
  rows: Row[] = [];
  readonly portal = inject('portalService');
  private readonly $state = inject('$state');
  private readonly life = lifetime();

  $onInit(): void {
    this.life.follow(this.txApp.modules!, (modules) => {
      this.rows = modules
        .filter((module) => module.is_visible)
        .sort((one, other) => one.order - other.order)
        .map(toRow);
    });
  }

  isOnShow({ id }: Row): boolean {
    return parseInt(this.$state.params['id'] as string, 10) === id;
  }
}

function toRow({ id, name, icon_toggle, icon_text, icon_img }: ModuleRecord): Row {
  return {
    id,
    name,
    icon: icon_toggle === 'text' ? icon_text : undefined,
    image: icon_toggle === 'img' && icon_img ? sizedImage(icon_img, 24, 24) : undefined,
  };
}
