import { Component } from '@app/kit';

/** `<md-badge class="md-accent">3</md-badge>` sits on the upper end of the element around it. */
@Component({
  selector: 'mdBadge',
  template: '<ng-transclude></ng-transclude>',
  transclude: true,
  style: `
    :has(> md-badge) {
      position: relative;
      overflow: visible;
    }
    md-badge {
      position: absolute;
      inset-block-start: 0;
      inset-inline-end: 0;
      width: 1.5em;
      height: 1.5em;
      border: 1px solid var(--tx-primary-raised);
      border-radius: 50%;
      background: var(--tx-primary);
      color: var(--tx-on-primary);
      font-weight: 700;
      line-height: 1.4;
      text-align: center;
      animation: tx-pulse 1s infinite;
      &.md-accent {
        border-color: var(--tx-accent-raised);
        background: var(--tx-accent);
        color: var(--tx-on-accent);
      }
    }
    @keyframes tx-pulse {
      50% { opacity: 0.9; }
    }
  `,
})
export class BadgeComponent {}
