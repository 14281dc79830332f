import { Configurable, constant } from '@app/kit';

const FIELDS = [
  'code',
  'name_single',
  'name_plural',
  'short_name_single',
  'short_name_plural',
  'symbol',
] as const;

export type Currency = Record<(typeof FIELDS)[number], string>;

declare module '@app/kit' {
  interface Services {
    Currencies: readonly Currency[];
    $currency: CurrencyService;
    $currencyProvider: CurrencyProvider;
  }
}

const dollar = ['dollar', 'dollars'] as const;

const rows = [
  ['AUD', 'Australian dollar', 'Australian dollars', ...dollar, '$'],
  ['NZD', 'New Zealand dollar', 'New Zealand dollars', ...dollar, '$'],
  ['USD', 'US dollar', 'US dollars', ...dollar, '$'],
  ['CAD', 'Canadian dollar', 'Canadian dollars', ...dollar, '$'],
  ['EUR', 'Euro', 'Euro', 'euro', 'euro', '€'],
  ['GBP', 'Great Britain pound', 'Great Britain pounds', 'pound', 'pounds', '£'],
  ['SGD', 'Singaporean dollar', 'Singaporean dollars', ...dollar, 'S$'],
  ['AED', 'Emirati dirham', 'Emirati dirhams', 'dirham', 'dirhams', 'د.إ'],
  ['HKD', 'Hong Kong Dollar', 'Hong Kong Dollars', ...dollar, 'HK$'],
];

export const Currencies = constant(
  'Currencies',
  rows.map((row) => Object.fromEntries(FIELDS.map((field, at) => [field, row[at]])) as Currency),
);

interface CurrencyService {
  get(code: string): Currency | undefined;
  getAll(): Currency[];
}

/** The currencies that the page deals in: a build adds them at configuration time. */
@Configurable('$currency')
export class CurrencyProvider {
  private readonly held = new Map<string, Currency>();

  add(given: Currency | readonly Currency[]): this {
    if (!given || typeof given !== 'object') throw new Error('Invalid currency format');
    for (const currency of [given].flat()) {
      const missing = FIELDS.find((field) => !currency[field]);
      if (missing) throw new Error(`Invalid ${missing} value for Currency: `);
      this.held.set(currency.code, { ...this.held.get(currency.code), ...currency });
    }
    return this;
  }

  $get(): CurrencyService {
    return { get: (code) => this.held.get(code), getAll: () => [...this.held.values()] };
  }
}
