import type {
  AppImageRecord,
  AppLimitationsRecord,
  FontConfigRecord,
} from '@app/data/app/app.models';
import type {
  CustomFieldGroupRecord,
  CustomFieldRecord,
  CustomFieldValueRecord,
} from '@app/data/custom-fields/custom-fields.models';
import type {
  PeopleGroupRecord,
  PeopleModuleRecord,
  PeopleVisibilityRecord,
  PersonRecord,
  SocialInfoRecord,
} from '@app/data/people/people.models';
import type {
  DocumentModuleRecord,
  DocumentRecord,
} from '@app/features/agenda/documents/documents.models';
import type {
  LiveStreamModuleSettings,
  LiveStream,
} from '@app/features/agenda/live-stream/live-stream.models';
import type {
  MapModuleRecord,
  MapRecord,
  PindropRecord,
  TextLocationRecord,
} from '@app/features/agenda/maps/maps.models';
import type {
  AgendaModuleRecord,
  SessionRecord,
  TrackRecord,
} from '@app/features/agenda/sessions/sessions.models';
import type {
  CompaniesModuleRecord,
  CompanyGroupRecord,
  CompanyRecord,
  CompanySocialInfoRecord,
  CompanyVisibilityRecord,
} from '@app/features/directory/companies/companies.models';
import type {
  BoothRecord,
  InfoboothModuleRecord,
} from '@app/features/directory/infobooths/infobooths.models';
import type {
  AttemptRecord,
  ChallengeModuleRecord,
  ChallengeRecord,
  CompletedChallengeRecord,
} from '@app/features/interaction/challenges/challenges.models';
import type {
  LivePollGroupRecord,
  LivePollingModuleRecord,
} from '@app/features/interaction/live-polling/live-polling.models';
import type {
  BoardRecord,
  QandaModuleRecord,
  QuestionRecord,
  VoteRecord,
} from '@app/features/interaction/questions/questions.models';
import type {
  ChoicePollRecord,
  IntermissionRecord,
  PollChoiceRecord,
  PollGroupRecord,
  PollRecord,
  PollResponseRecord,
  RatingPollRecord,
  SurveyModuleRecord,
  TextPollRecord,
} from '@app/features/interaction/surveys/surveys.models';
import type { AlertRecord } from '@app/features/social/alerts/alerts.models';
import type { ChatMessageRecord, ChatRecord } from '@app/features/social/chat/chat.models';
import type {
  CommentRecord,
  FeedModuleRecord,
  PostRecord,
} from '@app/features/social/feed/feed.models';
import type {
  MeetingPlaceRecord,
  MeetingRecord,
  MeetingRevisionRecord,
} from '@app/features/social/meetings/meetings.models';
import type { NoteRecord } from '@app/features/social/notes/notes.models';
import type { SocialMediaModuleRecord } from '@app/features/social/social-media/social-media.models';
import type { AppLanguageRecord } from '@app/shared/languages/languages.models';
import type { AppThemeRecord, FontFileRecord } from '@app/shared/theme/theme.models';
import type { ActionRecord, ObserverRecord } from '@app/shell/actions/actions.models';
import type { BannerAdRecord } from '@app/shell/banner-ads/banner-ads.models';
import type { DirectlinkModuleRecord } from '@app/shell/directlink/directlink.models';
import type { HtmlModuleRecord } from '@app/shell/html/html.models';
import type { IframeModuleRecord } from '@app/shell/iframe/iframe.models';
import type { ModuleRecord, ModuleType } from '@app/shell/modules/modules.models';
import type { PortalAppRecord, PortalModuleRecord } from '@app/shell/portal/portal.models';
import type {
  WidgetColumnRecord,
  WidgetModuleRecord,
  WidgetRowRecord,
} from '@app/shell/widget/widget.models';

/** The records that the demo keeps for each event, by type key. */
export interface RecordTypes {
  theme: AppThemeRecord;
  limitations: AppLimitationsRecord;
  language: AppLanguageRecord;
  image: AppImageRecord;
  fontFile: FontFileRecord;
  fontConfig: FontConfigRecord;
  module: ModuleRecord;
  widgetRow: WidgetRowRecord;
  widgetColumn: WidgetColumnRecord;
  bannerAd: BannerAdRecord;
  portalApp: PortalAppRecord;
  action: ActionRecord;
  observer: ObserverRecord;

  person: PersonRecord;
  peopleGroup: PeopleGroupRecord;
  peopleVisibility: PeopleVisibilityRecord;
  socialInfo: SocialInfoRecord;
  customField: CustomFieldRecord;
  customFieldGroup: CustomFieldGroupRecord;
  customFieldValue: CustomFieldValueRecord;

  session: SessionRecord;
  track: TrackRecord;
  map: MapRecord;
  pindrop: PindropRecord;
  textLocation: TextLocationRecord;
  document: DocumentRecord;
  stream: LiveStream;

  company: CompanyRecord;
  companyGroup: CompanyGroupRecord;
  companySocialInfo: CompanySocialInfoRecord;
  companyVisibility: CompanyVisibilityRecord;
  booth: BoothRecord;

  board: BoardRecord;
  question: QuestionRecord;
  vote: VoteRecord;
  pollGroup: PollGroupRecord;
  poll: PollRecord;
  choicePoll: ChoicePollRecord;
  ratingPoll: RatingPollRecord;
  textPoll: TextPollRecord;
  pollChoice: PollChoiceRecord;
  intermission: IntermissionRecord;
  pollResponse: PollResponseRecord;
  livePollGroup: LivePollGroupRecord;
  challenge: ChallengeRecord;
  attempt: AttemptRecord;
  completedChallenge: CompletedChallengeRecord;

  post: PostRecord;
  comment: CommentRecord;
  alert: AlertRecord;
  chat: ChatRecord;
  chatMessage: ChatMessageRecord;
  meeting: MeetingRecord;
  meetingRevision: MeetingRevisionRecord;
  meetingPlace: MeetingPlaceRecord;
  note: NoteRecord;

  htmlModule: HtmlModuleRecord;
  iframeModule: IframeModuleRecord;
  widgetModule: WidgetModuleRecord;
  directlinkModule: DirectlinkModuleRecord;
  portalModule: PortalModuleRecord;
  socialMediaModule: SocialMediaModuleRecord;
  agendaModule: AgendaModuleRecord;
  mapModule: MapModuleRecord;
  documentModule: DocumentModuleRecord;
  peopleModule: PeopleModuleRecord;
  companiesModule: CompaniesModuleRecord;
  infoboothModule: InfoboothModuleRecord;
  qandaModule: QandaModuleRecord;
  surveyModule: SurveyModuleRecord;
  livePollingModule: LivePollingModuleRecord;
  challengeModule: ChallengeModuleRecord;
  feedModule: FeedModuleRecord;
  livestreamModule: LiveStreamModuleSettings;
}

export type RecordKey = keyof RecordTypes;

export interface RecordType<R> {
  /**
   * The list's path below `apps/{app}/`. A part such as ":user" stands for the record's field of that
   * name. Without a list the path leads to the event's only record.
   */
  path: string;
  /** The field that identifies a record. */
  id: keyof R & string;
  /** The field by which paths name a record, where it is not the id. */
  pathId?: keyof R & string;
  /** The key in bundles. */
  bundle: string | null;
  /** What the names of realtime messages start with; null: nothing is ever published. */
  realtime: string | null;
  /** New and removed records are not published. */
  updatesOnly?: true;
  /** The event has one such record, without a list. */
  single?: true;
  /** The records are the settings of modules of this type, one a module. */
  settingsOf?: ModuleType;
}

/** What a question has besides its text is named by the question. */
function details(path: string, key: string) {
  return { ...list(path, 'id', key), pathId: 'poll' } as const;
}

/** Most types have one name for bundles and messages. */
function list<K extends string>(path: string, id: K, bundle: string | null, realtime = bundle) {
  return { path, id, bundle, realtime };
}

function single(path: string, key: string) {
  return { path, id: 'app', bundle: key, realtime: key, single: true } as const;
}

function settings(type: ModuleType, key: string) {
  return {
    path: `modules/:module/${type}`,
    id: 'module',
    bundle: key,
    realtime: key,
    settingsOf: type,
  } as const;
}

/** Settings that have the id of their module. */
function settingsById(type: ModuleType, key: string) {
  return { ...settings(type, key), path: `modules/:id/${type}`, id: 'id' } as const;
}

export const catalogue: { [T in RecordKey]: RecordType<RecordTypes[T]> } = {
  theme: single('theme', 'apptheme'),
  limitations: single('limitations', 'applimitations'),
  language: list('languages', 'id', 'app-language'),
  image: list('images', 'id', 'appimage'),
  fontFile: list('font-files', 'id', 'font-file', null),
  fontConfig: list('font-config', 'id', 'font-config', null),
  module: list('modules', 'id', 'module'),
  widgetRow: list('widget-rows', 'uuid', 'widgetrow'),
  widgetColumn: list('widget-cols', 'uuid', 'widgetcolumn'),
  bannerAd: list('banner-ads', 'id', 'bannerad'),
  portalApp: list('portal-apps', 'id', 'portalapp'),
  action: list('actions', 'id', 'action'),
  observer: list('observers', 'id', null),

  person: list('peoples', 'id', 'people'),
  peopleGroup: list('peoplegroups', 'uuid', 'peoplegroup'),
  peopleVisibility: single('peoplevisibility', 'peoplevisibility'),
  socialInfo: list('social-info', 'uuid', 'socialinfo'),
  customField: list('custom-fields', 'uuid', 'ostrelcustomfield'),
  customFieldGroup: list('custom-field-groups', 'id', 'ostrelcustomfieldgroup'),
  customFieldValue: list('custom-values', 'uuid', 'ostrelcustomvalue'),

  session: list('sessions', 'id', 'session'),
  track: list('agenda-tracks', 'id', 'track'),
  map: list('maps', 'id', 'locationmap'),
  pindrop: list('pindrops', 'id', 'pindrop'),
  textLocation: list('text', 'id', 'staticTextLocation'),
  document: list('documents', 'id', 'appdocument'),
  stream: { ...list('live-streams', 'id', null, 'livestream'), updatesOnly: true },

  company: list('companies', 'id', 'company'),
  companyGroup: list('companygroups', 'uuid', 'companygroup'),
  companySocialInfo: list('company-social-info', 'uuid', 'companysocialinfo'),
  companyVisibility: single('companyvisibility', 'companyfieldvisibility'),
  booth: list('booths', 'id', 'infobooth'),

  board: list('qanda', 'id', 'qandasession'),
  question: list('qanda-questions', 'id', 'qandaquestion'),
  vote: list('qanda-votes', 'id', 'qandaquestionvote'),
  pollGroup: list('pollgroups', 'id', 'pollgroup'),
  poll: list('polls', 'id', 'poll'),
  choicePoll: details('choicepolls', 'choicepoll'),
  ratingPoll: details('ratingpolls', 'ratingpoll'),
  textPoll: details('textpolls', 'textpoll'),
  pollChoice: list('choicepollchoices', 'id', 'pollchoice', 'choicepollchoice'),
  intermission: list('pollintermissions', 'id', 'pollintermission'),
  pollResponse: list('pollresponses', 'id', 'pollresponse'),
  livePollGroup: list('livepollgroups', 'id', 'livepollgroup'),
  challenge: list('challenges', 'id', 'challenge'),
  // The client counts the running attempt itself.
  attempt: list('challenge-attempts', 'id', 'challengeattempt', null),
  // Names no person: every client would take it for its own.
  completedChallenge: list('completed-challenges', 'id', 'completed-challenge', null),

  post: list('feedposts', 'id', 'feedpost'),
  comment: list('feedpostcomments', 'id', 'feedpostcomment'),
  alert: list('alerts', 'id', 'alert'),
  chat: list('chats', 'id', 'chat'),
  chatMessage: list('chats/:chat/messages', 'id', 'chatmessage'),
  meeting: list('meetings', 'id', 'meeting-proposal', 'meetingproposal'),
  meetingRevision: list('meetings/revisions', 'id', 'meeting-revision', 'meetingrevision'),
  meetingPlace: list('meetings/locations', 'id', 'meeting-location', 'meetinglocation'),
  note: list('users/:user/notes', 'id', 'txnote', 'note'),

  htmlModule: settings('html', 'htmlmodule'),
  iframeModule: settings('iframe', 'iframemodule'),
  widgetModule: settings('widget', 'widgetmodule'),
  directlinkModule: settings('directlink', 'directlinkmodule'),
  portalModule: settingsById('portal', 'portal'),
  socialMediaModule: settingsById('socialmedia', 'social-media'),
  agendaModule: settings('agenda', 'agendamodule'),
  mapModule: settings('map', 'mapmodule'),
  documentModule: settings('document', 'documentmodule'),
  peopleModule: settings('people', 'peoplemodule'),
  companiesModule: settings('companies', 'companiesmodule'),
  infoboothModule: settings('infobooth', 'infoboothmodule'),
  qandaModule: settings('qanda', 'qandamodule'),
  surveyModule: settingsById('survey', 'surveymodule'),
  // This record has an id of its own, though its cache goes by the module's.
  livePollingModule: { ...settings('livepolling', 'livepollingmodule'), id: 'id' },
  challengeModule: settings('challenge', 'challengemodule'),
  feedModule: settings('feed', 'feedmodule'),
  livestreamModule: { ...settings('livestream', 'livestreammodule'), bundle: null },
};
