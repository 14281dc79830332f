import { Directive, inject } from '@app/kit';

const PREFIX = 'tx-field-';

/**
 * Gives its element a class for each field of a record, such as "tx-field-id-7" and
 * "tx-field-times-0-start-9", so that an event's own style sheet can tell one card from another.
 */
@Directive({ selector: 'txClassGenerator', inputs: { txClassGeneratorValue: '<' } })
export class ClassGeneratorDirective {
  txClassGeneratorValue: unknown;
  private readonly classes = inject('$element')[0]!.classList;
  private written?: string;

  $doCheck(): void {
    const text = JSON.stringify(this.txClassGeneratorValue);
    if (text === this.written) return;
    this.written = text;
    const former = [...this.classes].filter((name) => name.startsWith(PREFIX));
    this.classes.remove(...former);
    this.classes.add(...classesOf(this.txClassGeneratorValue, PREFIX));
  }
}

function classesOf(value: unknown, prefix: string): string[] {
  if (value instanceof Date) return classesOf(value.toJSON(), prefix);
  if (value === null || typeof value !== 'object') return words(`${prefix}${value}`);
  return Object.entries(value)
    .filter(([key]) => !key.includes('$$hashKey'))
    .flatMap(([key, field]) => classesOf(field, `${prefix}${key}-`));
}

const words = (text: string) => text.split(/\s+/).filter(Boolean);
