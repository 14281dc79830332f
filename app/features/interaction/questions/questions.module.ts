import { angular, configure, inject } from '@app/kit';
import './questions-fetcher.service';
import { Qanda, QandaModule, QandaQuestion, QandaVote } from './questions.models';

export const questionsModule = angular.module('tarvix.components.qanda', []);

configure(questionsModule, () =>
  inject('$txBootstrapperProvider')
    .query(Qanda, QandaQuestion, QandaVote)
    .module(QandaModule, 'qanda'),
);
