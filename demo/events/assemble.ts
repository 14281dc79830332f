import type { AppRecord } from '@app/data/app/app.models';
import { catalogue, type RecordKey } from '../catalogue';
import type { EventData } from '../event-data';

export type Records = EventData['records'];

/** Makes an event of its parts; all else is empty. Its records get its name. */
export function event(
  app: AppRecord,
  parts: Partial<Records>[],
  others: Partial<Omit<EventData, 'app' | 'records'>> = {},
): EventData {
  const types = Object.keys(catalogue) as RecordKey[];
  const records = Object.fromEntries(
    types.map((type) => [type, parts.flatMap((part): object[] => part[type] ?? [])]),
  );
  const data: EventData = {
    app,
    records: records as unknown as Records,
    ownLists: new Map(),
    game: { codes: new Map(), completedBy: new Map(), players: [] },
    terms: null,
    termsAcceptedBy: [],
    passcode: null,
    identityProviders: [],
    remainingPlaces: new Map(),
    closedPeopleModules: [],
    files: new Map(),
    ...others,
  };
  nameEvent([data.app, data.records], app.url_name);
  return data;
}

/** Records stand inside records too: an event's theme, a tile's actions. */
function nameEvent(value: object, event: string): void {
  if ('app' in value) value.app = event;
  for (const part of Object.values(value)) {
    if (part && typeof part === 'object') nameEvent(part, event);
  }
}
