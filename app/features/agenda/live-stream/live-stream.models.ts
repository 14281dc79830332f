import type { DateTimeText, EventRecord } from '@app/data/record';

export interface StreamRecord extends EventRecord {
  id: number;
  title: string;
  /** Rich text. */
  description: string;
  start: DateTimeText;
  status: 'connected' | 'active' | 'disconnected' | 'idle';
  complete: boolean;
  poster: string | null;
  agenda_session: { id: number } | null;
}

export interface LivestreamModuleRecord extends EventRecord {
  module: number;
  /** Stream ids in the order in which they are shown. */
  streams: number[];
}
