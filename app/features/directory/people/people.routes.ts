import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    PeopleRoutes: typeof PeopleRoutes;
  }
}

export const PeopleRoutes = constant('PeopleRoutes', {
  PEOPLE: moduleState('people').name,
  PERSON: 'app.person',
  CHAT: 'app.chat',
  WHOS_ATTENDING: 'app.user.whosattending',
});
