// The search looks into the records of all features: what it knows of them arrives with its screen.
import '@app/features/agenda/documents/documents.search';
import '@app/features/agenda/maps/maps.search';
import '@app/features/agenda/sessions/sessions.search';
import '@app/features/directory/companies/companies.search';
import '@app/features/directory/infobooths/infobooths.search';
import '@app/features/directory/people/people.search';
import '@app/features/interaction/challenges/challenges.search';
import '@app/features/interaction/surveys/surveys.search';
import '@app/features/social/feed/feed.search';
export * from '@app/shared/search/search-results/search-results.component';
