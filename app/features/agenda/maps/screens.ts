// What the maps' states show: loaded when the first of them is opened.
import './map/map.component';
import './maps-module/maps-module.component';
