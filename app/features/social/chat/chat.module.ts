import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { Chat } from './chat.models';
import { chatStates } from './chat.routes';
import './chat.service';

export const chatModule = angular.module('tarvix.components.chat', ['ui.router']);

configure(chatModule, () => {
  inject('$txBootstrapperProvider').auth(Chat).frame(Chat);
  registerStates(chatStates);
});
