import type { EventRecord } from '@app/data/record';

/** What the presenter shows at the moment. */
export interface LivePollGroupRecord extends EventRecord {
  id: number;
  /** Empty before the presenter starts. */
  content_type: 'poll' | 'pollintermission' | '';
  object_id: number | null;
  can_answer: boolean;
}

export interface LivePollingModuleRecord extends EventRecord {
  id: number;
  module: number;
  livepollgroup: number | null;
}
