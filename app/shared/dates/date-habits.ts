import type { LanguageCode } from '../languages/languages';

/**
 * How the page writes dates: in the language of its texts and, outside English, by the clock of the event on show.
 * English has its own patterns, which say what the clock is.
 */
export const dateHabits: { language: LanguageCode; has24Hours: boolean } = {
  language: 'en',
  has24Hours: false,
};
