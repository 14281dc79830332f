import { profileModule } from '@app/features/account/profile/profile.module';
import { customFieldsModule } from '@app/features/account/custom-fields/custom-fields.module';
import { agendaModule } from '@app/features/agenda/sessions/sessions.module';
import { liveStreamModule } from '@app/features/agenda/live-stream/live-stream.module';
import { mapsModule } from '@app/features/agenda/maps/maps.module';
import { documentsModule } from '@app/features/agenda/documents/documents.module';
import { companiesModule } from '@app/features/directory/companies/companies.module';
import { infoboothsModule } from '@app/features/directory/infobooths/infobooths.module';
import { peopleModule } from '@app/features/directory/people/people.module';
import { challengesModule } from '@app/features/interaction/challenges/challenges.module';
import { livePollingModule } from '@app/features/interaction/live-polling/live-polling.module';
import { questionsModule } from '@app/features/interaction/questions/questions.module';
import { surveysModule } from '@app/features/interaction/surveys/surveys.module';
import { alertsModule } from '@app/features/social/alerts/alerts.module';
import { chatModule } from '@app/features/social/chat/chat.module';
import { feedModule } from '@app/features/social/feed/feed.module';
import { meetingsModule } from '@app/features/social/meetings/meetings.module';
import { notesModule } from '@app/features/social/notes/notes.module';
import { socialMediaModule } from '@app/features/social/social-media/social-media.module';

/** What each feature brings to the start: its records to load and its states. Its screens come later. */
export const featureModules = [
  profileModule,
  customFieldsModule,
  agendaModule,
  liveStreamModule,
  mapsModule,
  documentsModule,
  peopleModule,
  companiesModule,
  infoboothsModule,
  questionsModule,
  surveysModule,
  livePollingModule,
  challengesModule,
  alertsModule,
  chatModule,
  feedModule,
  meetingsModule,
  notesModule,
  socialMediaModule,
].map(({ name }) => name);
