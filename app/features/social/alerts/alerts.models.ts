import type { IHttpPromise } from 'angular';
import { inject } from '@app/kit';
import { dates, type WithDates } from '@app/data/models/dates';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

export interface AlertRecord extends EventRecord {
  id: number;
  title: string;
  /** Plain text. */
  description: string;
  /** Rich text, shown in place of the description. */
  description_rich: string | null;
  /** From then on it is shown. */
  start: DateTimeText;
  /** Only "popup" opens by itself. */
  alert_type: 'popup' | 'list';
  /** Groups of people, as ids or as records; empty: everybody. */
  groups: (string | { id?: number | string; uuid?: string })[];
}

type Send = () => IHttpPromise<unknown>;

interface AlertMethods {
  getTitle(): string;
  /** Has the server note it for whoever is signed in. */
  sendArchive: Send;
  sendUnarchive: Send;
  sendRead: Send;
  sendUnread: Send;
}

export type Alert = Entity<WithDates<AlertRecord, 'start'>, AlertMethods>;

export const Alert = model<WithDates<AlertRecord, 'start'>, AlertMethods>('Alert', {
  path: 'apps/:app/alerts/:id/',
  cache: 'alert',
  parse: dates('start'),
  methods: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    const send = (mark: string) =>
      function (this: AlertRecord) {
        const { app, id } = this;
        return $http.post(api.url(`apps/:app/alerts/:id/${mark}/`, { app, id }), undefined);
      };
    return {
      getTitle() {
        return this.title;
      },
      sendArchive: send('archive'),
      sendUnarchive: send('unarchive'),
      sendRead: send('read'),
      sendUnread: send('unread'),
    };
  },
});

type Call = ActionCall<Entity<NumberedRecord>>;
const isActive = 'is_active=true';

export const AlertReceipt = model<
  NumberedRecord,
  unknown,
  { sendReadReceipt: Call; sendUnreadReceipt: Call }
>('AlertReceipt', {
  path: 'apps/:app/alert-receipts/:id/',
  cache: 'alertrecreipt',
  actions: {
    query: { method: 'GET', path: `apps/:app/alert-receipts/?${isActive}`, isList: true },
    sendReadReceipt: { method: 'POST', path: 'apps/:app/alerts/:id/read/' },
    sendUnreadReceipt: { method: 'POST', path: 'apps/:app/alerts/:id/unread/' },
  },
});

export const AlertArchive = model<NumberedRecord, unknown, { unarchive: Call }>('AlertArchive', {
  path: 'apps/:app/alerts/:id/archive/',
  cache: 'alertarchive',
  actions: {
    query: { method: 'GET', path: `apps/:app/alerts/:id/archive/?${isActive}`, isList: true },
    unarchive: { method: 'POST', path: 'apps/:app/alerts/:id/unarchive/' },
  },
  methods: () => ({
    // An alert has an id before it is archived.
    $save(this: Entity<NumberedRecord>) {
      return this.$create();
    },
  }),
});
