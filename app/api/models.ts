/**
 * The texts that the backend knows in its choice fields, by record and field. Several names are also
 * those of record classes, so import them as one: `import * as Models from '@app/api/models'`.
 */

/** Answers both ways: a member's name gives its text, a text its member's name. */
export type Enumeration<M extends Record<string, string>> = Readonly<
  M & { [K in keyof M as M[K]]: K } & Record<string, string | undefined>
>;

/* @__NO_SIDE_EFFECTS__ */
function enumeration<const M extends Record<string, string>>(members: M): Enumeration<M> {
  // Without a prototype: "constructor" is no member.
  const table = Object.create(null) as Record<string, string>;
  // Both directions share one table, so a member's name must not equal the text of another member,
  // or the later write replaces the earlier. `Html: 'html'` gives `table.Html = 'html'` and
  // `table.html = 'Html'`. Where name and text are equal, as with countries, the second write
  // repeats the first.
  for (const [name, text] of Object.entries(members)) {
    table[name] = text;
    table[text] = name;
  }
  // Frozen because importers share the table: an assignment from a module throws instead of
  // changing it for the others.
  return Object.freeze(table) as Enumeration<M>;
}

/**
 * The lists from here on are shared by several records, so a text added to one appears in each
 * enumeration built from it. `as const` keeps the literal texts in the type; without it they would
 * widen to `string` and the compiler would no longer know which text belongs to which member.
 */
const privacies = { Public: 'public', Private: 'private', Secure: 'secure' } as const;
const roles = { Owner: 'owner', Admin: 'admin', User: 'user' } as const;
const icons = { None: 'none', Text: 'text', Img: 'img' } as const;
const views = { List: 'list', Grid: 'grid' } as const;
const backgrounds = { Color: 'background_color', Image: 'background_image' } as const;
const moderations = { Pending: 'pending', Accepted: 'accepted' } as const;
const storeStates = {
  Idle: 'idle',
  Pending: 'pending',
  Submitted: 'submitted',
  InStore: 'in_store',
} as const;

/**
 * Lookups are exact, so the script codes must be written in lower case: `'zh-hans'` gives
 * `'ZhHans'`, while `'zh-Hans'` gives undefined.
 */
const languages = {
  En: 'en',
  Fr: 'fr',
  De: 'de',
  Pl: 'pl',
  Pt: 'pt',
  Es: 'es',
  Ru: 'ru',
  Ar: 'ar',
  Th: 'th',
  Sv: 'sv',
  Ja: 'ja',
  Ko: 'ko',
  ZhHans: 'zh-hans',
  ZhHant: 'zh-hant',
} as const;

/**
 * Names are the texts with a capital first letter and nothing more, so it is `Directlink` and
 * `Livepolling`, not `DirectLink` or `LivePolling`.
 */
const moduleTypes = {
  Agenda: 'agenda',
  Document: 'document',
  Feed: 'feed',
  Map: 'map',
  Directlink: 'directlink',
  Html: 'html',
  Infobooth: 'infobooth',
  Widget: 'widget',
  Survey: 'survey',
  People: 'people',
  Companies: 'companies',
  Livepolling: 'livepolling',
  Socialmedia: 'socialmedia',
  Qanda: 'qanda',
  Challenge: 'challenge',
  Iframe: 'iframe',
  Portal: 'portal',
} as const;

/**
 * Names are the texts without underscores: `OPENLIVEPOLL` gives `'OPEN_LIVE_POLL'`, and that text
 * gives `'OPENLIVEPOLL'` back. Code that holds a text from a record therefore has to compare it
 * with the member's value, not with its name.
 */
const actions = {
  OPENDIALOG: 'OPEN_DIALOG',
  OPENURL: 'OPEN_URL',
  OPENMODULE: 'OPEN_MODULE',
  AWARDPOINTS: 'AWARD_POINTS',
  COMPLETECHALLENGE: 'COMPLETE_CHALLENGE',
  OPENSESSION: 'OPEN_SESSION',
  OPENPROFILE: 'OPEN_PROFILE',
  OPENCOMPANY: 'OPEN_COMPANY',
  OPENMAP: 'OPEN_MAP',
  OPENDOCUMENT: 'OPEN_DOCUMENT',
  OPENSURVEY: 'OPEN_SURVEY',
  OPENINFOBOOTH: 'OPEN_INFOBOOTH',
  OPENQANDA: 'OPEN_QANDA',
  OPENLIVEPOLL: 'OPEN_LIVE_POLL',
} as const;

/** Officially assigned codes of ISO 3166-1, in the order of the countries' English names. */
const countries = `
  AF AX AL DZ AS AD AO AI AQ AG AR AM AW AU AT AZ BS BH BD BB BY BE BZ BJ BM BT BO BQ BA BW BV BR IO BN
  BG BF BI CV KH CM CA KY CF TD CL CN CX CC CO KM CG CD CK CR CI HR CU CW CY CZ DK DJ DM DO EC EG SV GQ
  ER EE SZ ET FK FO FJ FI FR GF PF TF GA GM GE DE GH GI GR GL GD GP GU GT GG GN GW GY HT HM VA HN HK HU
  IS IN ID IR IQ IE IM IL IT JM JP JE JO KZ KE KI KP KR KW KG LA LV LB LS LR LY LI LT LU MO MG MW MY MV
  ML MT MH MQ MR MU YT MX FM MD MC MN ME MS MA MZ MM NA NR NP NL NC NZ NI NE NG NU NF MK MP NO OM PK PW
  PS PA PG PY PE PH PN PL PT PR QA RE RO RU RW BL SH KN LC MF PM VC WS SM ST SA SN RS SC SL SG SX SK SI
  SB SO ZA GS SS ES LK SD SR SJ SE CH SY TW TJ TZ TH TL TG TK TO TT TN TR TM TC TV UG UA AE GB US UM UY
  UZ VU VE VN VG VI WF EH YE ZM ZW`;

// Events, accounts and fonts

export const App = { PrivacyEnum: enumeration(privacies) };

/**
 * The country codes are split from a string at run time, so the compiler does not know them: a
 * mistyped code still compiles and gives undefined. The other two enumerations have literal
 * members.
 */
export const AppBootstrap = {
  LanguageEnum: enumeration(languages),
  CountryEnum: enumeration(ownNames(countries)),
  PrivacyEnum: enumeration(privacies),
};

export const UnRestrictedApp = {
  PrivacyEnum: enumeration(privacies),
  LanguageEnum: enumeration(languages),
};

export const SlimApp = { PrivacyEnum: enumeration(privacies) };

export const AppLanguage = { LanguageCodeEnum: enumeration(languages) };

export const AppUser = { RoleEnum: enumeration(roles) };

export const UserExport = { RoleEnum: enumeration(roles) };

export const AppEmailTemplate = {
  TemplateTypeEnum: enumeration({
    ResetPassword: 'reset_password',
    ValidateEmail: 'validate_email',
    DownloadNotes: 'download_notes',
    InviteEditProfile: 'invite_edit_profile',
    InviteEditCompany: 'invite_edit_company',
  }),
};

export const AppFontConfig = {
  FontToggleEnum: enumeration({ Google: 'google', Custom: 'custom', Browser: 'browser' }),
};

export const FontFile = {
  FontTypeEnum: enumeration({
    Ttf: 'ttf',
    Otf: 'otf',
    Woff: 'woff',
    Woff2: 'woff2',
    Eot: 'eot',
    Svg: 'svg',
  }),
};

/**
 * Both platforms go through the same states, but each call builds a table of its own.
 */
export const NativeAppSettings = {
  IosStatusEnum: enumeration(storeStates),
  AndroidStatusEnum: enumeration(storeStates),
};

// Modules and their contents

export const Module = {
  TypeEnum: enumeration(moduleTypes),
  IconToggleEnum: enumeration(icons),
  DefaultViewEnum: enumeration(views),
};

/**
 * Offers the same three choices as `Module`, from the same lists; the tables are separate objects,
 * so compare texts, not tables.
 */
export const ModuleBootstrap = {
  IconToggleEnum: enumeration(icons),
  DefaultViewEnum: enumeration(views),
  TypeEnum: enumeration(moduleTypes),
};

export const AgendaModule = {
  FilterPositionEnum: enumeration({ Top: 'top', Bottom: 'bottom' }),
};

/**
 * The texts are close but not interchangeable: `'company'` is known to `CompanyDisplayEnum` and
 * `'companies'` to `ViewByEnum`, while `'groups'` is in both.
 */
export const CompaniesModule = {
  OrderToggleEnum: enumeration({
    Alpha: 'alpha',
    ManualCompanygroups: 'manual_companygroups',
    ManualCompany: 'manual_company',
  }),
  CompanyDisplayEnum: enumeration({ All: 'all', Groups: 'groups', Company: 'company' }),
  ViewByEnum: enumeration({ Companies: 'companies', Groups: 'groups' }),
};

export const PeopleModule = {
  PeopleDisplayEnum: enumeration({ All: 'all', Peoplegroups: 'peoplegroups', People: 'people' }),
};

export const SurveyModule = {
  SurveyDisplayEnum: enumeration({ All: 'all', Specific: 'specific' }),
};

export const Infobooth = {
  InfoboothToggleEnum: enumeration({ Infobooth: 'infobooth', Actions: 'actions' }),
};

/**
 * Sessions have their own privacy texts: only `'public'` is shared with the list for events, and
 * `'private'` or `'secure'` gives undefined here.
 */
export const Session = {
  PrivacyEnum: enumeration({ Public: 'public', Anonymize: 'anonymize', Moderated: 'moderated' }),
  CoverToggleEnum: enumeration({
    CoverImage: 'cover_image',
    CoverColour: 'cover_colour',
    ImageUrl: 'image_url',
    None: 'none',
  }),
};

export const LocationMap = { MapTypeEnum: enumeration({ Img: 'img', Gmap: 'gmap' }) };

export const QandASession = { DisplayOrderEnum: enumeration({ Date: 'date', Votes: 'votes' }) };

export const Poll = {
  PollTypeEnum: enumeration({ Text: 'text', Choice: 'choice', Rating: 'rating' }),
};

export const FeedPost = { ModerationEnum: enumeration(moderations) };

export const FeedPostComment = { ModerationEnum: enumeration(moderations) };

/**
 * Who sees a field and who edits it are separate sets that share only `'person'`: `'everyone'` has
 * no meaning for editing, nor `'admin'` for display.
 */
export const OstrelCustomField = {
  DisplayEnum: enumeration({ Hidden: 'hidden', Everyone: 'everyone', Person: 'person' }),
  EditableEnum: enumeration({ Admin: 'admin', Person: 'person' }),
};

// Actions and what triggers them

export const Action = { ActionEnum: enumeration(actions) };

export const NestedAction = { ActionEnum: enumeration(actions) };

/**
 * `'POLL_RESPONSE'` is also the ending of the three other texts, so compare whole texts; a search
 * within them would match all four.
 */
export const Observer = {
  EventTypeEnum: enumeration({
    CHOICEPOLLRESPONSE: 'CHOICE_POLL_RESPONSE',
    TEXTPOLLRESPONSE: 'TEXT_POLL_RESPONSE',
    RATINGPOLLRESPONSE: 'RATING_POLL_RESPONSE',
    POLLRESPONSE: 'POLL_RESPONSE',
  }),
};

// Screens on the walls of a venue

export const LiveDisplay = { ToggleBackgroundEnum: enumeration(backgrounds) };

export const LiveDisplayBanner = { ToggleBackgroundEnum: enumeration(backgrounds) };

/**
 * The display type is the singular `'banner'`, whereas the agenda screen's images use the plural
 * `'banners'`.
 */
export const LiveDisplaySponsors = {
  ToggleBackgroundEnum: enumeration(backgrounds),
  DisplayTypeEnum: enumeration({ FullScreen: 'full_screen', Banner: 'banner' }),
};

export const LiveDisplayScreenAgenda = {
  ToggleBackgroundEnum: enumeration(backgrounds),
  LayoutEnum: enumeration({ Column: 'column', List: 'list' }),
  DisplayImagesEnum: enumeration({ Banners: 'banners', Speakers: 'speakers', None: 'none' }),
};

export const LiveDisplayScreenActivityFeed = {
  ToggleBackgroundEnum: enumeration(backgrounds),
  LayoutEnum: enumeration({ Grid: 'grid', Collage: 'collage', Single: 'single' }),
};

/**
 * The layouts repeat those of the activity feed but are written out separately, so a layout for
 * both screens has to be added twice.
 */
export const LiveDisplayScreenSocialMedia = {
  ToggleBackgroundEnum: enumeration(backgrounds),
  LayoutEnum: enumeration({ Grid: 'grid', Collage: 'collage', Single: 'single' }),
  SocialMediaEnum: enumeration({
    Twitter: 'twitter',
    Facebook: 'facebook',
    Instagram: 'instagram',
  }),
};

/* @__NO_SIDE_EFFECTS__ */
function ownNames(codes: string): Record<string, string> {
  // The list starts with a line break and indentation: without `trim()` the split would yield an
  // empty first code. Splitting at any run of white space lets the codes wrap freely over lines.
  // `'GB US'` becomes `{ GB: 'GB', US: 'US' }`.
  return Object.fromEntries(
    codes
      .trim()
      .split(/\s+/)
      .map((code) => [code, code]),
  );
}
