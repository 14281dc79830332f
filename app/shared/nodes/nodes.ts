import { h, type VNode } from 'snabbdom';
import { Injectable } from '@app/kit';
import { backgroundOf } from '../images/background';

declare module '@app/kit' {
  interface Services {
    $vdChip: ChipNode;
    $vdLocation: LocationNode;
    $vdPersonIcon: PersonIconNode;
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

interface PersonIcon {
  image?: string | null;
  /** The initials: who has no picture, or one that does not load, is known by them. */
  text?: string;
  /** Of border and text; the event's accent without it. */
  color?: string;
  backgroundColor?: string;
}

/** A person's picture above their initials. */
@Injectable('$vdPersonIcon')
export class PersonIconNode {
  create({ image, text = '', color = '', backgroundColor = '' }: PersonIcon = {}): VNode {
    const style = { borderColor: color, color, backgroundColor };
    const picture = { backgroundImage: image ? backgroundOf(`${image}?d=80x80`) : '' };
    return h('div.tx-person-icon', { style, attrs: { 'aria-hidden': 'true' } }, [
      text,
      image ? h('i', { style: picture }) : undefined,
    ]);
  }
}
