/** The screens that show one record: each state with the parameter that takes the record's id. */
export const RecordScreens = {
  challenge: ['app.challenge', 'challengeId'],
  company: ['app.company', 'companyId'],
  feedPost: ['app.feedpost', 'postId'],
  infobooth: ['app.infobooth', 'infoboothId'],
  livePoll: ['app.live-polling', 'livePollGroupId'],
  map: ['app.map', 'mapId'],
  module: ['app.modules', 'id'],
  person: ['app.person', 'personId'],
  qanda: ['app.qanda', 'qandaId'],
  session: ['app.session', 'sessionId'],
  survey: ['app.module-survey-poll', 'pollGroupId'],
} as const;

export type RecordScreen = (typeof RecordScreens)[keyof typeof RecordScreens];
