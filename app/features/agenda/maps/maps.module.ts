import { angular, configure, inject } from '@app/kit';
import './maps-fetcher.service';
import { MapModule, Pindrop, StaticTextLocation, VenueMap } from './maps.models';
import { mapsStates } from './maps.routes';

export const mapsModule = angular.module('tarvix.components.maps', ['ui.router']);

configure(mapsModule, () => {
  inject('$txBootstrapperProvider')
    .query(VenueMap, Pindrop, StaticTextLocation)
    .module(MapModule, 'map');
  const states = inject('$stateProvider');
  for (const state of mapsStates) states.state(state);
});
