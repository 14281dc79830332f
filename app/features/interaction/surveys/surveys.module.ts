import { angular, configure, inject } from '@app/kit';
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

export const surveysModule = angular.module('tarvix.components.surveys', []);

configure(surveysModule, () =>
  inject('$txBootstrapperProvider')
    .query(Poll, RatingPoll, TextPoll, ChoicePoll, PollChoice, PollIntermission)
    .auth(PollResponse)
    .module(SurveyModule, 'survey'),
);
