import { Directive, inject } from '@app/kit';

/** `md-chip-style="{ color: 'red' }"` styles the chip that its element lies in, three elements above. */
@Directive({ selector: 'mdChipStyle' })
export class ChipStyleDirective {
  constructor() {
    const chip = inject('$element').parent().parent().parent();
    const expression = inject('$attrs')['mdChipStyle'] as string;
    inject('$scope').$watchCollection(expression, (style: Record<string, string> = {}) =>
      chip.css(style),
    );
  }
}
