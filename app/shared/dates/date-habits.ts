import { signal } from '@angular/core';
import type { LanguageCode } from '../languages/languages';

const language = signal<LanguageCode>('en');

/**
 * How the page writes dates: in the language of its texts and, outside English, by the clock of the event on show.
 * English has its own patterns, which say what the clock is.
 */
export const dateHabits = {
  has24Hours: false,
  /** Angular's screens follow it, also those that show no other text of the page. */
  get language() {
    return language();
  },
  set language(code) {
    language.set(code);
  },
};
