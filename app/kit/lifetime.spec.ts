import { olderLayer } from '@app/testing/older-layer';
import { Component, lifetime } from '.';

@Component({ selector: 'txScreen' })
class ScreenComponent {
  readonly life = lifetime();
}

it.each([
  ['nobody has tapped on', [], true],
  ['the next screen came', ['comes'], false],
  ['the next screen did not come', ['is lost'], true],
  ['a later tap has led elsewhere', ['is lost', 'comes'], false],
])('lets an answer lead on for who is still there: %s', async (_, ways, stays) => {
  const router: { transition?: { promise: Promise<void> } } = {};
  const page = olderLayer({ fakes: { $uiRouterGlobals: router as never } });
  const { element, scope } = page.render('<tx-screen></tx-screen>');
  const { life } = element.controller('txScreen') as ScreenComponent;
  const arrivals = ways.map((end) => {
    let arrive!: () => void;
    const promise = new Promise<void>((resolve, reject) => {
      arrive = () => {
        if (end === 'comes') scope.$destroy();
        return end === 'comes' ? resolve() : reject();
      };
    });
    return { promise, arrive };
  });
  router.transition = arrivals[0];
  const answer = life.stays();
  for (const [index, { arrive }] of arrivals.entries()) {
    router.transition = arrivals[index + 1];
    arrive();
    await new Promise((resolve) => setTimeout(resolve));
  }
  expect(await answer).toBe(stays);
});
