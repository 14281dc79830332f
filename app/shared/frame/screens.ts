/** The states that the frame leads to. */
export const Screens = {
  alerts: 'app.user.alerts',
  chats: 'app.chats',
  container: 'container',
  languages: 'app.languages',
  meetings: 'app.meetings',
  notes: 'app.user.notes',
  profile: 'app.user.profile',
  schedule: 'app.user.personal',
  search: 'app.search',
  surveys: 'app.survey',
} as const;
