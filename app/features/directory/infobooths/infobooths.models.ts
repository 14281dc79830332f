import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { EventRecord, ContentOrderingSettings } from '@app/data/record';
import type { ActionRecord } from '@app/shell/actions/actions.models';

/** A page of information. */
export interface BoothRecord extends EventRecord {
  id: number;
  module: number;
  title: string;
  /** Rich text. */
  content: string;
  content_panels: BoothPanel[];
  banner_img: string | null;
  /** Ids of maps, pins and text locations. */
  location: number[];
  /** Ids of related booths. */
  more: number[];
  icon_toggle: 'text' | 'img';
  icon_text: string;
  icon_img: string | null;
  /** What a tap does: open the page or run the actions. */
  infobooth_toggle: 'infobooth' | 'actions';
  actions: ActionRecord[];
}

export interface BoothPanel {
  id: number;
  title: string;
  /** Rich text. */
  content: string;
}

export interface InfoboothModuleRecord {
  module: number;
  infobooths: number[];
  infobooth_ordering: ContentOrderingSettings;
}

export const $txInfoboothModule = model<InfoboothModuleRecord>('$txInfoboothModule', {
  path: 'apps/:app/modules/:module/infobooth/',
  cache: 'infoboothmodule',
  id: 'module',
  refuse: { create: 'Explicit InfoboothModule creation is not allowed!' },
});

interface BoothMethods {
  getTitle(): string;
}

export type Booth = Entity<BoothRecord, BoothMethods>;

interface BoothCalls {
  queryByModule: ActionCall<Booth[]>;
  saveBulk: ActionCall<Booth[]>;
}

export const $txInfobooth = model<BoothRecord, BoothMethods, BoothCalls>('$txInfobooth', {
  path: 'apps/:app/booths/:id/',
  cache: 'infobooth',
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:module/infobooth/booths/',
      isList: true,
    },
    saveBulk: { method: 'POST', isList: true },
  },
  methods: () => ({
    getTitle() {
      return this.title;
    },
  }),
});
