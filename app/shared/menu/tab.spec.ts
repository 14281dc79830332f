import { olderLayer } from '@app/testing/older-layer';
import './tab.directive';

it.each([
  ['ltr', 'ArrowRight', 'ArrowLeft'],
  ['rtl', 'ArrowLeft', 'ArrowRight'],
])(
  'the arrow keys choose among tabs, and the Tab key goes past them: %s',
  (direction, forward, back) => {
    const { host, scope, element } = olderLayer().render(
      `<div role="tablist">
      <button style="direction: ${direction}" ng-repeat="name in ['All', 'Mine', 'New']" ng-if="name !== hidden" tx-tab="chosen === name"
        ng-click="$parent.$parent.chosen = name">{{ name }}</button>
    </div>`,
      { chosen: 'All', hidden: undefined },
    );
    document.body.append(host);
    onTestFinished(() => void element.remove());
    const tabs = () => [...host.querySelectorAll('button')];
    const reached = () => tabs().filter(({ tabIndex }) => tabIndex === 0);
    const press = (key: string) => {
      const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true });
      document.activeElement!.dispatchEvent(event);
      return [scope['chosen'], document.activeElement!.textContent, reached().length];
    };
    reached()[0]!.focus();
    expect([forward, forward, forward, back, 'Home', back, 'End', 'x'].map(press)).toEqual(
      ['Mine', 'New', 'New', 'Mine', 'All', 'All', 'New', 'New'].map((name) => [name, name, 1]),
    );
    scope['hidden'] = 'New';
    scope.$digest();
    expect(reached()).toEqual(tabs());
  },
);
