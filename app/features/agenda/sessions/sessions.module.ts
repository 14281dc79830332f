import angular from 'angular';
import { configure, inject } from '@app/kit';
import { AgendaFilter, AgendaModule, Session } from './sessions.models';

export const agendaModule = angular.module('tarvix.components.agenda', []);

configure(agendaModule, () =>
  inject('$txBootstrapperProvider').query(Session, AgendaFilter).module(AgendaModule, 'agenda'),
);
