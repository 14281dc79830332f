import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './questions-fetcher.service';
import { Qanda, QandaModule, QandaQuestion, QandaVote } from './questions.models';
import { questionsStates } from './questions.routes';

export const questionsModule = angular.module('tarvix.components.qanda', ['ui.router']);

configure(questionsModule, () => {
  inject('$txBootstrapperProvider')
    .query(Qanda, QandaQuestion, QandaVote)
    .module(QandaModule, 'qanda');
  registerStates(questionsStates);
});
