import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { EventRecord } from '../record';

/** Whose records a field belongs to. */
export type CustomFieldOwner = 'people' | 'companies';

export interface CustomFieldRecord {
  uuid: string;
  /** The label. */
  key: string;
  field_type: CustomFieldOwner;
  data_type: 'text' | 'paragraph' | 'url';
  display: 'everyone' | 'person' | 'hidden';
  editable: 'person' | 'admin';
  order: number;
  tooltip?: string;
  bg_color: string;
  text_color: string;
}

export interface CustomFieldGroupRecord extends EventRecord {
  id: number;
  field_type: CustomFieldOwner;
  /** The label. */
  key: string;
  custom_fields: string[];
  order: number;
  tooltip: string;
  bg_color: string;
  text_color: string;
}

export interface CustomFieldValueRecord extends EventRecord {
  uuid: string;
  custom_field: string;
  content_type: CustomFieldOwner;
  /** The person's or company's id, as text. */
  object_id: string;
  value: string;
}

/** Changes many records with one request. */
interface BulkCalls<R extends object> {
  bulkUpdate: ActionCall<Entity<R>[]>;
}

const bulkActions = { bulkUpdate: { method: 'PATCH', isList: true } } as const;

export type CustomFieldValue = Entity<CustomFieldValueRecord>;

export const $txCustomFieldValue = model<CustomFieldValueRecord>('$txCustomFieldValue', {
  path: 'apps/:app/custom-values/:uuid/',
  cache: 'ostrelcustomvalue',
  id: 'uuid',
  actions: {
    create: { method: 'POST', path: 'apps/:app/custom-fields/:custom_field/values/' },
  },
});

export type CustomField = Entity<CustomFieldRecord>;

export const $txCustomField = model<CustomFieldRecord, unknown, BulkCalls<CustomFieldRecord>>(
  '$txCustomField',
  {
    path: 'apps/:app/custom-fields/:uuid/',
    cache: 'ostrelcustomfield',
    id: 'uuid',
    actions: bulkActions,
  },
);

export type CustomFieldGroup = Entity<CustomFieldGroupRecord>;

export const $txCustomFieldGroup = model<
  CustomFieldGroupRecord,
  unknown,
  BulkCalls<CustomFieldGroupRecord>
>('$txCustomFieldGroup', {
  path: 'apps/:app/custom-field-groups/:id/',
  cache: 'ostrelcustomfieldgroup',
  actions: bulkActions,
});
