import { angular, configure, inject } from '@app/kit';
import { registerStates } from '../routing/register-states';
// The screens come with the page, not later: tiles are what most events show first.
import './screens';
import { $txWidgetColumn, $txWidgetModule, $txWidgetRow } from './widget.models';
import { widgetStates } from './widget.routes';

/** A module of tiles, each of which runs its actions. */
export const widgetModule = angular.module('tarvix.components.widget', []);

configure(widgetModule, () => {
  inject('$txBootstrapperProvider')
    .query($txWidgetRow, $txWidgetColumn)
    .module($txWidgetModule, 'widget');
  registerStates(widgetStates);
});
