import { angular, configure, inject } from '@app/kit';
import './agenda.service';
import './open-agenda.directive';
import './session.service';
import { AgendaFilter, AgendaModule, Session } from './sessions.models';
import { agendaStates } from './sessions.routes';

export const agendaModule = angular.module('tarvix.components.agenda', ['ui.router']);

configure(agendaModule, () => {
  inject('$txBootstrapperProvider').query(Session, AgendaFilter).module(AgendaModule, 'agenda');
  const states = inject('$stateProvider');
  for (const state of agendaStates) states.state(state);
});
