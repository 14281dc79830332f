import { angular, configure, inject } from '@app/kit';
import { Chat } from './chat.models';

export const chatModule = angular.module('tarvix.components.chat', []);

configure(chatModule, () => inject('$txBootstrapperProvider').auth(Chat));
