import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './surveys-fetcher.service';
import {
  ChoicePoll,
  Poll,
  PollChoice,
  PollIntermission,
  PollResponse,
  RatingPoll,
  SurveyModule,
  TextPoll,
} from './surveys.models';
import { surveysStates } from './surveys.routes';

export const surveysModule = angular.module('tarvix.components.surveys', ['ui.router']);

configure(surveysModule, () => {
  inject('$txBootstrapperProvider')
    .query(Poll, RatingPoll, TextPoll, ChoicePoll, PollChoice, PollIntermission)
    .auth(PollResponse)
    .module(SurveyModule, 'survey');
  registerStates(surveysStates);
});
