import { angular, configure } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './feed.models';
import { feedStates } from './feed.routes';

export const feedModule = angular.module('tarvix.components.feed', ['ui.router']);

// No posts come with the event: they are read when a feed is opened.
configure(feedModule, () => registerStates(feedStates));
