import { model } from '@app/data/models/model';

/** What the presenter shows at the moment. */
export interface LivePollGroupRecord {
  id: number;
  /** Empty before the presenter starts. */
  content_type: 'poll' | 'pollintermission' | '';
  object_id: number | null;
  can_answer: boolean;
}

export interface LivePollingModuleRecord {
  id: number;
  module: number;
  livepollgroup: number | null;
}

export const LivePollGroup = model<LivePollGroupRecord>('LivePollGroup', {
  path: 'apps/:app/livepollgroups/:id/',
  cache: 'livepollgroup',
});

export const LivePollingModule = model<LivePollingModuleRecord>('LivePollingModule', {
  path: 'apps/:app/modules/:module/livepolling/',
  cache: 'livepollingmodule',
  refuse: { create: 'Explicit LivePollingModule creation is not allowed!' },
});
