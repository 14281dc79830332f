import type { Ng1StateDeclaration, TargetState, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import type { AuthTokenService } from '@app/data/identity/auth-token.service';
import { LoginRoutes } from '@app/features/account/login/login.routes';

declare module '@app/kit' {
  interface Services {
    NotesRoutes: typeof NotesRoutes;
  }
}

export const NotesRoutes = constant('NotesRoutes', {
  USER_NOTES: 'app.user.notes',
  USER_NOTE: 'app.note',
});

export const lazyLoad = () => import('./screens');

/** Who is not signed in does that first, and then comes back. */
function redirectTo(transition: Transition): TargetState | undefined {
  const token = transition.injector().get<AuthTokenService>('$txAuthToken');
  if (token.isAuthenticated()) return undefined;
  const { stateService } = transition.router;
  const redirect = stateService.href(transition.to(), transition.params());
  return stateService.target(LoginRoutes.LOGIN, { ...transition.params(), redirect });
}

const param = (name: string) => [
  '$transition$',
  (transition: Transition) => transition.params()[name] as unknown,
];

export const notesStates: Ng1StateDeclaration[] = [
  {
    name: NotesRoutes.USER_NOTES,
    url: '/notes',
    component: 'txUserNotes',
    data: { userOnly: true, name: 'Notes' },
    redirectTo,
    lazyLoad,
  },
  {
    name: NotesRoutes.USER_NOTE,
    url: '/note?noteId',
    component: 'txNote',
    data: { userOnly: true },
    redirectTo,
    lazyLoad,
    params: { objectId: null, contentType: null, contentObject: null },
    resolve: {
      noteId: [
        '$transition$',
        (transition: Transition) => parseInt(transition.params()['noteId'] as string, 10),
      ],
      objectId: param('objectId'),
      contentType: param('contentType'),
      contentObject: param('contentObject'),
    },
  },
];
