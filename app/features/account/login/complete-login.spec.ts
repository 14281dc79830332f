import { olderLayer } from '@app/testing/older-layer';
import { placeInPage } from '@app/data/requests/addresses';
import { completeLogin } from './complete-login';

it.each([
  ['the screen before', undefined, true, ['back']],
  ['the event', undefined, false, ['forget', 'app']],
  ['the place that the link names', '/demo/people/5', true, ['forget', '/demo/people/5']],
  ['the event when a link names a foreign place', '//evil.test', false, ['forget', 'app']],
])(
  'a sign-in leads to %s, and "back" never to the login again',
  (_, redirect, canGoBack, steps) => {
    const seen: string[] = [];
    const note = ((step: string) => seen.push(step)) as never;
    const { run } = olderLayer({
      fakes: {
        $state: { go: note },
        $urlService: { url: note },
        $txNavigation: {
          canGoBack: () => canGoBack,
          back: () => seen.push('back'),
          forget: () => seen.push('forget'),
        } as never,
      },
    });
    run(() => completeLogin(redirect))();
    expect(seen).toEqual(steps);
  },
);

it.each([
  ['/demo/session/11?tab=2', '/demo/session/11?tab=2'],
  [`${location.origin}/demo`, '/demo'],
  ['#!/demo/login', '/demo/login'],
  ['//evil.test', undefined],
  ['/\\evil.test', undefined],
  ['https://evil.test/', undefined],
  [`${location.origin}.evil.test/`, undefined],
  ['javascript:alert(1)', undefined],
  [undefined, undefined],
])('a sign-in that shall lead to %s leads to %s', (redirect, place) => {
  expect(placeInPage(redirect)).toBe(place);
});
