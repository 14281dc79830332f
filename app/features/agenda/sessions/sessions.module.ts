import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './sessions-fetcher.service';
import './open-agenda.directive';
import './sessions.service';
import { AgendaFilter, AgendaModule, Session } from './sessions.models';
import { agendaStates } from './sessions.routes';

export const agendaModule = angular.module('tarvix.components.agenda', ['ui.router']);

configure(agendaModule, () => {
  inject('$txBootstrapperProvider').query(Session, AgendaFilter).module(AgendaModule, 'agenda');
  registerStates(agendaStates);
});
