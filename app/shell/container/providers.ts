import type { LanguageCode } from '@app/shared/languages/languages';

interface Provider {
  /** Primary, accent, background and warn. */
  colors: [string, string, string, string];
  language: LanguageCode;
}

const tarvix: Provider = {
  colors: ['#6EBD44', '#2196f3', '#000000', '#B20000'],
  language: 'en',
};

/** For whom container builds are made, by the second part of the build's identifier. */
export const providers: Partial<Record<string, Provider>> = {
  tarvix,
  tx: tarvix,
  bellwyn: { colors: ['#07e2c2', '#65c8e5', '#000000', '#B20000'], language: 'es' },
};
