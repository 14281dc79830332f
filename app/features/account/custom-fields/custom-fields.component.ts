import { Component, derived, inject } from '@app/kit';
import {
  $txCustomField,
  $txCustomFieldGroup,
  $txCustomFieldValue,
  type CustomField,
  type CustomFieldGroup,
  type CustomFieldOwner,
  type CustomFieldValue,
} from '@app/data/custom-fields/custom-fields.models';
import type { ModelClass, Params } from '@app/data/models/model';
import { cleanHtml } from '@app/shared/content/sanitizer';
import type { Shell } from '@app/shared/frame/shell';

type Item = CustomField | CustomFieldGroup;

/** What lists and editors draw: a group with its fields, or a field that stands alone. */
export interface CustomCard {
  id: string;
  item: Item;
  isGroup: boolean;
  fields: CustomField[];
  style: Record<string, string>;
}

/** Reads and writes a field's text: with a value it writes. */
type Accessor = (...text: (string | undefined)[]) => string | undefined;

/** Holds the custom fields of one person or company; the element inside shows or edits them. */
@Component({
  selector: 'txCustomFields',
  template: '<ng-transclude></ng-transclude>',
  transclude: true,
  inputs: { fieldType: '@', objectId: '<', onChange: '&', isEditComponent: '<?', typed: '<?' },
  require: { txApp: '^txApp' },
})
export class CustomFieldsComponent {
  fieldType!: CustomFieldOwner;
  objectId?: unknown;
  onChange!: (change: { value: CustomFieldValue }) => void;
  isEditComponent?: boolean;
  /** What was typed on an earlier visit, by field. */
  typed?: Partial<Record<string, string>>;
  txApp!: Pick<Shell, 'getApp'>;

  /** What was typed here, by field. */
  custom_field_values: Partial<Record<string, string>> = {};

  private readonly Field = inject($txCustomField);
  private readonly Group = inject($txCustomFieldGroup);
  private readonly Value = inject($txCustomFieldValue);
  private readonly token = inject('$txAuthToken');
  private readonly accessors = new Map<string, Accessor>();

  private readonly arranged = derived(
    () => [
      this.Field.cache.query(),
      this.Group.cache.query(),
      this.Value.cache.query(),
      this.objectId,
      this.token.getPerson()?.id,
    ],
    () =>
      this.getCustomFieldCombined()
        .map((item) => this.toCard(item))
        .filter(({ fields }) => fields.length > 0)
        .sort((a, b) => a.item.order - b.item.order),
  );

  get cards(): readonly CustomCard[] {
    return this.arranged();
  }

  $onChanges(): void {
    this.custom_field_values = { ...this.typed };
    this.fetch();
  }

  getObjectId(): string | undefined {
    return this.objectId == null ? undefined : String(this.objectId);
  }

  getCustomGroups(): readonly CustomFieldGroup[] {
    return this.Group.cache.query({ app: this.app(), field_type: this.fieldType });
  }

  /** The fields that may be seen here. */
  getCustomFields(): CustomField[] {
    return this.Field.cache
      .query({ field_type: this.fieldType })
      .filter((field) => this.isVisible(field));
  }

  /** All groups, then the fields that stand alone. */
  getCustomFieldCombined(): Item[] {
    const groups = this.getCustomGroups();
    const grouped = new Set(groups.flatMap(({ custom_fields }) => custom_fields));
    return [...groups, ...this.getCustomFields().filter(({ uuid }) => !grouped.has(uuid))];
  }

  getCustomFieldChild(item: Item): CustomField[] {
    if (!isGroup(item)) return [item];
    return this.getCustomFields().filter(({ uuid }) => item.custom_fields.includes(uuid));
  }

  getCustomFieldValues(): readonly CustomFieldValue[] {
    return this.Value.cache.query(this.valuesHere());
  }

  customFieldValues(uuid: string): CustomFieldValue | undefined {
    return this.getCustomFieldValues().find(({ custom_field }) => custom_field === uuid);
  }

  isReadOnly(field: CustomField): boolean {
    return field.editable === 'admin';
  }

  getStyle({ bg_color, text_color }: Item): Record<string, string> {
    return { 'background-color': bg_color, color: text_color };
  }

  /** For `ng-model` with `getterSetter`; the same function on each digest. */
  customFieldEdit(field: CustomField): Accessor {
    let accessor = this.accessors.get(field.uuid);
    if (!accessor) {
      accessor = (...text) => {
        if (text.length > 0) this.write(field, text[0] ?? '');
        return this.custom_field_values[field.uuid] ?? this.customFieldValues(field.uuid)?.value;
      };
      this.accessors.set(field.uuid, accessor);
    }
    return accessor;
  }

  /** Formatted text from elsewhere comes without anything that runs. */
  pasteHandler(html: string): string {
    return cleanHtml(html);
  }

  /** Each change gives a record of its own, and whoever saves keeps the last: others see it only then. */
  private write(field: CustomField, text: string): void {
    const value = new this.Value({
      app: this.app(),
      custom_field: field.uuid,
      ...this.valuesHere(),
      ...this.customFieldValues(field.uuid),
      value: text,
    });
    this.onChange({ value });
    this.custom_field_values[field.uuid] = text;
  }

  private isVisible(field: CustomField): boolean {
    if (this.isEditComponent) return field.display !== 'hidden';
    const value = this.customFieldValues(field.uuid);
    if (!value?.value) return false;
    if (field.display === 'everyone') return true;
    const viewer = this.token.isAuthenticated() ? this.token.getPerson() : undefined;
    return field.display === 'person' && !!viewer && value.object_id === String(viewer.id);
  }

  private toCard(item: Item): CustomCard {
    const fields = this.getCustomFieldChild(item).sort((a, b) => a.order - b.order);
    const style = this.isEditComponent ? {} : this.getStyle(item);
    const isGrouped = isGroup(item);
    const id = isGrouped ? `group ${item.id}` : item.uuid;
    return { id, item, isGroup: isGrouped, fields, style };
  }

  /** Which values are those of the person or company that is shown. */
  private valuesHere(): Pick<CustomFieldValue, 'content_type' | 'object_id'> {
    return { content_type: this.fieldType, object_id: this.getObjectId()! };
  }

  private app(): string {
    return this.txApp.getApp()?.url_name ?? '';
  }

  /** Each answer replaces its own kind of records; without one the cached ones stay. */
  private fetch(): void {
    const app = this.app();
    const object_id = this.getObjectId();
    const ofType = { field_type: this.fieldType };
    replace(this.Field, app, ofType);
    replace(this.Group, app, ofType);
    replace(this.Value, app, { content_type: this.fieldType, ...(object_id && { object_id }) });
  }
}

function isGroup(item: Item): item is CustomFieldGroup {
  return 'custom_fields' in item;
}

function replace<R extends object>(model: ModelClass<R>, app: string, which: Params): void {
  const list = model.query({ app, ...which }).$promise;
  model.cache.replace(list, which, app).catch(() => undefined);
}
