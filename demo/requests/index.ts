import { mapValues, pick } from 'es-toolkit/object';
import { signedIn, type Call, type Rules } from '../rules';
import { agendaRules } from './agenda';
import { challengeRules } from './challenges';
import { companyRules } from './companies';
import { feedRules } from './feed';
import { generalRules } from './general';
import { meetingRules } from './meetings';
import { messageRules } from './messages';
import { moduleRules } from './modules';
import { noteRules } from './notes';
import { peopleRules } from './people';
import { pictureRules } from './pictures';
import { pollRules } from './polls';
import { questionRules } from './questions';
import { restOutside, restRules } from './rest';
import { accountRules, startRules } from './start';

export { openRules } from './start';

/** Requests that belong to no event. */
export const outsideRules: Rules<Call> = { ...accountRules, ...restOutside };

/** General rules that only signed-in people may use. */
const OWN_DATA = [
  'POST apps/:app/social-info/',
  'PATCH apps/:app/social-info/:id/',
  'DELETE apps/:app/social-info/:id/',
  'PATCH apps/:app/custom-values/:id/',
];

/** A request that an area answers itself takes the place of the general rule for it. */
export const eventRules: Rules = {
  ...generalRules,
  ...mapValues(pick(generalRules, OWN_DATA), (rule) => signedIn(rule)),
  ...agendaRules,
  ...challengeRules,
  ...companyRules,
  ...feedRules,
  ...meetingRules,
  ...messageRules,
  ...moduleRules,
  ...noteRules,
  ...peopleRules,
  ...pictureRules,
  ...pollRules,
  ...questionRules,
  ...restRules,
  ...startRules,
};
