import { isEqual } from 'es-toolkit';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { sendOnce, type Attempt } from '@app/data/requests/send-once';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { inject, Injectable } from '@app/kit';
import './surveys-fetcher.service';
import { PollResponse, type AnswerToSend } from './surveys.models';

type Given = Pick<AnswerToSend, 'poll' | 'response' | 'object_id' | 'content_type'>;

/** Sends what attendees answer: the server counts each answer that it gets. */
@Injectable()
export class PollAnswersService {
  private readonly Response = inject(PollResponse);
  private readonly fetcher = inject('$txPollService');
  private readonly participants = inject(ParticipantService);
  private readonly drafts = inject(DraftsService);

  async send(app: string, given: Given): Promise<void> {
    const me = this.participants.current();
    const place = `sent ${given.poll}`;
    const attempt = this.drafts.draft<Attempt<Given>>(app, place, { sent: undefined });
    const submit = () =>
      this.Response.submitSimpleResponse({
        ...given,
        app,
        response_type: 'asd',
        anonymous_id: me.anonymousId,
      });
    // The records do not say what was answered. Another answer that may still come would be taken for this one.
    const { sent } = attempt;
    if (sent && !sent.isKnown && !isEqual(sent.what, given)) await submit();
    else {
      const coming = {
        getListed: () =>
          this.fetcher.hasPollResponses(app)
            ? this.Response.cache.query({ poll: given.poll })
            : undefined,
        isSent: ({ person, anonymous_id }: PollResponse) => isOwn(me, person, anonymous_id),
        // A visitor's come as messages only.
        ask: () => this.fetcher.fetchPollResponses(app),
      };
      await sendOnce(attempt, given, coming, submit);
    }
    this.forget(app, given.poll);
  }

  /** The question is put once more: what was sent before counts no longer. */
  forget(app: string, poll: number): void {
    this.drafts.drop(app, `sent ${poll}`);
  }
}
