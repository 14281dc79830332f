import type { IHttpPromise } from 'angular';
import { inject } from '@app/kit';
import { model } from '@app/data/models/model';

export type ActionName =
  | 'OPEN_MODULE'
  | 'OPEN_URL'
  | 'OPEN_DIALOG'
  | 'OPEN_INFOBOOTH'
  | 'OPEN_COMPANY'
  | 'OPEN_SESSION'
  | 'OPEN_MAP'
  | 'OPEN_PROFILE'
  | 'OPEN_SURVEY'
  | 'OPEN_DOCUMENT'
  | 'OPEN_QANDA'
  | 'OPEN_LIVE_POLL'
  | 'OPEN_AGENDA_FILTERS'
  | 'AWARD_POINTS'
  | 'COMPLETE_CHALLENGE';

/** What a tile, a link or an answer starts. */
export interface ActionRecord {
  id: number;
  action: ActionName;
  /** Text also where it is an id. */
  value: string;
}

/** Runs actions when an attendee answers a poll. */
export interface ObserverRecord {
  id: number;
  event_type:
    'POLL_RESPONSE' | 'CHOICE_POLL_RESPONSE' | 'TEXT_POLL_RESPONSE' | 'RATING_POLL_RESPONSE';
  /** The poll's id for POLL_RESPONSE, else the answer that counts. */
  value: string;
  actions: number[];
}

type Trigger = (app: string, id: number) => IHttpPromise<unknown>;

export const $txAction = model<
  ActionRecord,
  { triggerAction(): IHttpPromise<unknown> },
  { triggerAction: Trigger }
>('$txAction', {
  path: 'apps/:app/actions/:id/',
  cache: 'action',
  methods: () => {
    const trigger = triggerAction();
    return {
      triggerAction() {
        return trigger(this.app, this.id);
      },
    };
  },
  statics: () => ({ triggerAction: triggerAction() }),
});

function triggerAction(): Trigger {
  const $http = inject('$http');
  const api = inject('TarvixApi');
  return (app, id) => $http.post(api.url('apps/:app/actions/:id/trigger/', { app, id }), undefined);
}
