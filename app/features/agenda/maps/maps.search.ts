import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { MapSearchKeys, MapService } from './map.service';
import type { MapRecord } from './maps.models';

searchIn<MapRecord>('map', () => {
  const maps = inject(MapService);
  return {
    keys: [...MapSearchKeys, (map) => maps.getPinNames(map)],
    items: (module) => maps.getMapsForModule(module),
    title: ({ location_name }) => location_name,
    open: RecordScreens.map,
  };
});
