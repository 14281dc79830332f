import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { ChallengeSearchKeys, ChallengeService } from './challenges.service';
import type { ChallengeRecord } from './challenges.models';

searchIn<ChallengeRecord>('challenge', () => {
  const challenges = inject(ChallengeService);
  return {
    keys: ChallengeSearchKeys,
    items: (module) => challenges.getChallengesForModule(module),
    title: ({ title }) => title,
    open: RecordScreens.challenge,
  };
});
