import { angular, configure } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './people-fetcher.service';
import { peopleStates } from './people.routes';

export const peopleModule = angular.module('tarvix.components.people', ['ui.router']);

configure(peopleModule, () => registerStates(peopleStates));
