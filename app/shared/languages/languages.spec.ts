/*
 * Checks the text tables against the English one, which sets the keys, their order and the
 * placeholders. Each language is loaded through loadTable() as the page does it. Texts may be
 * empty only for the keys in `withoutText`, and `emptyIn` gives the exact number for languages
 * that differ from that full list. A new key or a newly translated text therefore needs the
 * numbers here changed as well.
 */
import {
  Languages,
  loadTable,
  tableNow,
  type LanguageCode,
  type Table,
  type TranslationKey,
} from './languages';

/**
 * Present without loading, because the map of loaded tables starts with English.
 */
const en = tableNow('en')!;
const keys = Object.keys(en) as TranslationKey[];
/**
 * Sorted, because a translation may put its blanks in another order: "{{b}} of {{a}}" and "{{a}}:
 * {{b}}" give the same list.
 */
const placeholders = (text: string) => (text.match(/{{.*?}}|%1\$s/g) ?? []).sort();

/** What most languages leave empty: `npm run lint` keeps the screens from asking for it. */
const withoutText: TranslationKey[] = [
  'AGENDA_ARIA_LABEL_EXPAND_TRACKS',
  'AGENDA_ARIA_LABEL_LIVESTREAM_STATUS',
  'AGENDA_ARIA_LABEL_NOTES_CANCEL',
  'AGENDA_ARIA_LABEL_PANEL_CHAT',
  'AGENDA_ARIA_LABEL_PANEL_DESCRIPTION',
  'AGENDA_ARIA_LABEL_PANEL_DOCUMENTS',
  'AGENDA_ARIA_LABEL_PANEL_FEEDBACK',
  'AGENDA_ARIA_LABEL_PANEL_GROUP',
  'AGENDA_ARIA_LABEL_PANEL_LIVESTREAM',
  'AGENDA_ARIA_LABEL_PANEL_LIVESTREAM_INTERACTIONS',
  'AGENDA_ARIA_LABEL_PANEL_LIVESTREAM_INTERACTIONS_TABS',
  'AGENDA_ARIA_LABEL_PANEL_NOTES',
  'AGENDA_ARIA_LABEL_PANEL_POLL',
  'AGENDA_ARIA_LABEL_PANEL_QANDA',
  'AGENDA_ARIA_LABEL_PANEL_SPEAKERS',
  'AGENDA_ARIA_LABEL_PANEL_TRACKS',
  'AGENDA_ARIA_LABEL_PANEL_VIDEO',
  'AGENDA_ARIA_LABEL_QANDA_UPVOTES',
  'AGENDA_CALENDAR_CLASH',
  'AGENDA_CALENDAR_NO_FILTERS',
  'AGENDA_CALENDAR_NO_LOCATION',
  'AGENDA_DATE_SESSIONS_ANNOUNCEMENT',
  'AGENDA_DATE_SESSIONS_SEARCHED_ANNOUNCEMENT',
  'AGENDA_EVENT_ACTION',
  'AGENDA_FILTER_APPLIED_TOAST',
  'AGENDA_FILTER_CLEARED_TOAST',
  'AGENDA_FILTER_CLOSE_BUTTON_LABEL',
  'AGENDA_FILTER_EXPAND_FILTER_BUTTON_LABEL',
  'AGENDA_FILTER_SAVE_BUTTON_LABEL',
  'AGENDA_LIST_HEADER_LABEL',
  'AGENDA_NAV_NEXT_DATE',
  'AGENDA_NAV_PREV_DATE',
  'AGENDA_SESSION_STATUS_ACTIVE',
  'AGENDA_SESSION_STATUS_IDLE',
  'AGENDA_TOAST_ADDED',
  'AGENDA_TOAST_REMOVED',
  'ALERTS_ARIA_LABEL_ITEM',
  'ALERTS_ARIA_LABEL_LIST',
  'APP_SIDEBAR_RIGHT_CLOSE',
  'APP_SIDEBAR_RIGHT_GO_BACK',
  'APP_SIDEBAR_RIGHT_LOGGED_IN_AS',
  'AUTHENTICATION_ARIA_LABEL_FORM',
  'AUTHENTICATION_ARIA_LABEL_SHOW_PASSWORD',
  'AUTHENTICATION_IMAGE_HEADER_ALT_TEXT',
  'AUTHENTICATION_SUCCESS_TOAST_MESSAGE',
  'CHAT_MESSAGE_ARIA_LABEL',
  'COMPANIES_ARIA_LABEL_FILTER',
  'COMPANIES_COMPANY_ARIA_LABEL_EMAIL',
  'COMPANIES_COMPANY_ARIA_LABEL_PHONE',
  'COMPANIES_COMPANY_ARIA_LABEL_WEBSITE',
  'COMPANIES_COMPANY_LOGO_ALT_TEXT',
  'ERROR_REVOKED_TOKEN',
  'HTML_COUNTDOWN_DAYS',
  'HTML_COUNTDOWN_HOURS',
  'HTML_COUNTDOWN_MINUTES',
  'HTML_COUNTDOWN_SECONDS',
  'HTML_COUNTDOWN_TITLE',
  'IMAGE_UPLOAD_ERROR',
  'IMAGE_UPLOAD_TYPES',
  'LIVE_POLL_COME_BACK',
  'LIVE_POLL_NOT_ACTIVE',
  'LOCATION_CHIP_ARIA_LABEL',
  'MAIN_ARIA_LABEL',
  'NOTES_AGENDA',
  'PEOPLE_ARIA_LABEL_LIST',
  'PEOPLE_OFFLINE',
  'PEOPLE_ONLINE',
  'POLL_CONTINUE',
  'POLL_NEXT_QUESTION',
  'POLL_PREV_QUESTION',
  'SCHEDULE_LIST_ADD_LABEL',
  'SCHEDULE_LIST_LOCATIONS',
  'SCHEDULE_LIST_REMOVE_LABEL',
  'SCHEDULE_LIST_TRACKS',
  'SOCIAL_MEDIA_FACEBOOK',
  'SOCIAL_MEDIA_INSTAGRAM',
  'SOCIAL_MEDIA_LINKEDIN',
  'SOCIAL_MEDIA_SNAPCHAT',
  'SOCIAL_MEDIA_TWITTER',
  'SOCIAL_MEDIA_TWITTER_HASHTAG',
  'SOCIAL_MEDIA_YOUTUBE',
  'SURVEY_STARS',
  'TEST_TRANSLATION',
  'TOAST_ARIA_LABEL',
  'USER_PROFILE_ARIA_LABEL_FORM',
];
/** How many of those texts a language leaves empty that has some of them. */
const emptyIn: Partial<Record<LanguageCode, number>> = { en: 0, fr: 17, nb: 40, it: 71 };

describe('the languages', () => {
  it('come in the order in which they are offered', () => {
    // The order is that of the properties in `files`, so moving a line there changes what
    // attendees are offered.
    expect(Languages.join()).toBe(
      'en,pt,ru,sv,th,zh-hant,ar,de,es,fr,ja,ko,pl,zh-hans,it,ro,nl,fi,cs,hu,tr,nb,sk,bg',
    );
  });

  it('have an English text for each key, in order, with its blanks', () => {
    // "_" stands before digits and letters: the lower-case forms have that order.
    const inOrder = [...keys].sort((a, b) => (a.toLowerCase() < b.toLowerCase() ? -1 : 1));
    // Goes up or down with each key that is added or removed.
    expect(keys).toHaveLength(715);
    expect(keys).toEqual(inOrder);
    // Allows printable ASCII only and at least one character, so it also catches an empty English
    // text.
    expect(keys.filter((key) => !/^[ -~]+$/.test(en[key]))).toEqual([]);
    // Spaces at either end or doubled are mostly slips. The texts listed here, in the order of
    // their keys, are the ones accepted with them.
    expect(keys.filter((key) => /^ | $|  /.test(en[key])).map((key) => en[key])).toEqual([
      ' spaces left',
      'Back to ',
      'No surveys have been added yet.  Please check back later.',
      "By clicking 'Accept' you are agreeing to the ",
      'View the ',
      'Connecting with ',
    ]);
    // Counts different names, not uses: a misspelt placeholder in an English text would make one
    // more.
    const named = keys.flatMap((key) => placeholders(en[key])).filter((mark) => mark !== '%1$s');
    expect(new Set(named).size).toBe(16);
  });

  it.each(Languages)(
    '%s has the English keys in order, their placeholders, and a text for each but the empty ones',
    async (code) => {
      const table: Table = await loadTable(code);
      // The very same object, which shows that loadTable() has kept the table for later calls.
      expect(tableNow(code)).toBe(table);
      expect(Object.keys(table)).toEqual(keys);
      // Empty texts are passed over, as they have no placeholders to compare. The lists are
      // compared as joined strings, since two arrays are never equal by `!==`.
      const wrong = keys.filter(
        (key) => table[key] && `${placeholders(table[key])}` !== `${placeholders(en[key])}`,
      );
      expect(wrong).toEqual([]);
      const empty = keys.filter((key) => !table[key]);
      // An empty text outside `withoutText` makes the left list longer than the right one, and the
      // test fails with its key.
      expect(empty).toEqual(withoutText.filter((key) => !table[key]));
      // French must leave exactly 17 empty, and a language that `emptyIn` does not name the whole
      // list. `??` keeps the 0 of English, which `||` would replace with the full length.
      expect(empty).toHaveLength(emptyIn[code] ?? withoutText.length);
    },
  );
});
