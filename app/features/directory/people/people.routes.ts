import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';
import type { PeopleModuleListService } from './people-module/people-module-list.service';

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

const lazyLoad = () => import('./screens');

export const peopleStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('people'),
    component: 'txPeopleModule',
    lazyLoad,
    resolve: {
      // By name: it comes with the screens.
      peopleModuleList: [
        '$txPeopleModuleList',
        '$transition$',
        (people: PeopleModuleListService, transition: Transition) => people.resolve(transition),
      ],
    },
  },
  { name: PeopleRoutes.PERSON, url: '/people/:personId', component: 'txPersonCard', lazyLoad },
  {
    name: PeopleRoutes.WHOS_ATTENDING,
    url: '/whos-attending',
    component: 'txWhosAttending',
    data: { userOnly: true, name: "Who's attending" },
    lazyLoad,
  },
];
