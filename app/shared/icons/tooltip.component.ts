import { Component } from '@app/kit';
import style from './tooltip.component.css';

const SIDES = ['top', 'right', 'bottom', 'left'];

/** `<tx-tooltip direction="left">..</tx-tooltip>`: an icon that tells more while it is pointed at. */
@Component({
  selector: 'txTooltip',
  inputs: { direction: '@' },
  transclude: true,
  template: `
    <span class="tip is-{{ $ctrl.getDirection() }}" tabindex="0">
      <tx-icon name="info"></tx-icon>
      <span class="text" role="note" ng-transclude></span>
    </span>
  `,
  style,
})
export class TooltipComponent {
  direction?: string;

  getDirection(): string {
    return SIDES.find((side) => side === this.direction) ?? 'right';
  }
}
