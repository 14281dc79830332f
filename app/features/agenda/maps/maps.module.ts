import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './maps-fetcher.service';
import { MapModule, Pindrop, StaticTextLocation, VenueMap } from './maps.models';
import { mapsStates } from './maps.routes';

export const mapsModule = angular.module('tarvix.components.maps', ['ui.router']);

configure(mapsModule, () => {
  inject('$txBootstrapperProvider')
    .query(VenueMap, Pindrop, StaticTextLocation)
    .module(MapModule, 'map');
  registerStates(mapsStates);
});
