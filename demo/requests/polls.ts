import type { PollResponseRecord } from '@app/features/interaction/surveys/surveys.models';
import type { LiveEvent } from '../live-event';
import { badRequest } from '../refusal';
import { signedIn, text, type Ask, type Rules } from '../rules';
import { bundle } from './lists';

/** Surveys and live polls. */
export const pollRules: Rules = {
  'GET apps/:app/pollgroups/:id/bundle/': ({ event, params }) => wholeGroup(event, params.id),
  'POST apps/:app/pollresponses/submit/': answerPoll,
  'GET apps/:app/users/:user/email-survey-responses/': signedIn(() => ({})),
};

/** Everything that a live poll shows. */
function wholeGroup(event: LiveEvent, id: string): object {
  const group = event.get('pollGroup', id);
  const poll = event.where('poll', { pollgroup: group.id });
  const ofPolls = (record: { poll: number }) => poll.some((each) => each.id === record.poll);
  const choicePoll = event.all('choicePoll').filter(ofPolls);
  return bundle(event, {
    pollGroup: [group],
    poll,
    choicePoll,
    ratingPoll: event.all('ratingPoll').filter(ofPolls),
    textPoll: event.all('textPoll').filter(ofPolls),
    pollChoice: choicePoll.flatMap((each) => event.where('pollChoice', { poll: each.id })),
    intermission: event.where('intermission', { pollgroup: group.id }),
    livePollGroup: event.where('livePollGroup', { id: group.livepollgroup }),
  });
}

/** Every answer is kept, a repeated one too. */
function answerPoll({ event, me, body }: Ask): PollResponseRecord {
  const { response } = body;
  text(body, 'response_type');
  if (response == null || response === '' || (Array.isArray(response) && !response.length)) {
    throw badRequest('An answer is missing.');
  }
  return event.add('pollResponse', {
    poll: event.get('poll', body.poll).id,
    person: me?.id ?? null,
    anonymous_id: me ? null : text(body, 'anonymous_id'),
    created: new Date().toISOString(),
  });
}
