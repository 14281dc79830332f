// What the state of the tiles shows.
import './widget-module/widget-module.component';
