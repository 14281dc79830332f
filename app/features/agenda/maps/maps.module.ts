import angular from 'angular';
import { configure, inject } from '@app/kit';
import './maps-fetcher.service';
import { MapModule, Pindrop, StaticTextLocation, VenueMap } from './maps.models';

export const mapsModule = angular.module('tarvix.components.maps', []);

configure(mapsModule, () =>
  inject('$txBootstrapperProvider')
    .query(VenueMap, Pindrop, StaticTextLocation)
    .module(MapModule, 'map'),
);
