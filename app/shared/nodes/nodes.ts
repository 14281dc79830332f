import { h, type VNode } from 'snabbdom';
import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $vdChip: ChipNode;
    $vdLocation: LocationNode;
  }
}

/** Light nodes for lists that are built as one tree: see styles/nodes.css for their looks. */

/** A dot in a colour, and what it stands for. */
@Injectable('$vdChip')
export class ChipNode {
  create(label: string, color: string): VNode {
    return h('span.vd-chip', [h('i', { style: { color } }), h('bdi', label)]);
  }
}

/** A place's name. Several in a row read as one list behind one icon. */
@Injectable('$vdLocation')
export class LocationNode {
  create(name: string): VNode {
    return h('span.vd-location', [h('bdi', name)]);
  }
}
