import { isEqual } from 'es-toolkit';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { wait } from '@app/data/loading/wait';
import { findSent, sendOnce, type Attempt, type Coming } from '@app/data/requests/send-once';
import { inject, Injectable } from '@app/kit';
import './surveys-fetcher.service';
import { PollResponse, type AnswerToSend } from './surveys.models';

type Given = Pick<AnswerToSend, 'poll' | 'response' | 'object_id' | 'content_type'>;

/** One a question: an answer for another session, too, makes a record that says no more than who gave it. */
interface Sending extends Attempt<Given | undefined> {
  isOnItsWay?: boolean;
}

/** A message takes no longer than the reply that was lost. */
const MOMENT = 1000;

/**
 * Sends what attendees answer. The server counts each answer that it gets, and its records do not say what was
 * answered: one that was given earlier must not be taken for one whose reply was lost.
 */
@Injectable()
export class PollAnswersService {
  private readonly Response = inject(PollResponse);
  private readonly drafts = inject(DraftsService);
  private readonly fetcher = inject('$txPollService');
  private readonly navigation = inject('$txNavigation');
  private readonly participants = inject(ParticipantService);

  /**
   * Whether the present screen was opened from another one, perhaps by the next visitor at a shared device. "Back", a
   * reload and the way through the login go on. Ask once, when the screen has stamped its entry.
   */
  isOpenedAnew(): boolean {
    const isAnew = this.navigation.canGoBack() && !this.navigation.getData('isAnswering');
    this.navigation.setData('isAnswering', true);
    return isAnew;
  }

  /** Whoever leaves a question and comes back at once finds its answer still on its way. */
  isSending(app: string, poll: number): boolean {
    return !!this.getSending(app, poll).isOnItsWay;
  }

  /** Whether an answer has arrived whose reply was lost. To send it once more tells so, and sends nothing. */
  hasArrived(app: string, given: Given): boolean {
    const sending = this.getSending(app, given.poll);
    const isThis = !sending.isOnItsWay && isEqual(sending.sent?.what, given);
    return isThis && !!findSent(sending, this.getComing(app, given.poll));
  }

  /** Whether organisers have removed what was answered. Nobody can tell while the own answers are not known. */
  isTakenBack(app: string, poll: number): boolean {
    const { getListed, isSent } = this.getComing(app, poll);
    const isKnown = this.participants.current().person !== null;
    return isKnown && getListed()?.some((record) => isSent(record, undefined)) === false;
  }

  async send(app: string, given: Given): Promise<void> {
    const sending = this.getSending(app, given.poll);
    const { sent } = sending;
    // An earlier one may have come, or still come: without all records this one could not be told from it.
    if (sent && !sent.isKnown && !isEqual(sent.what, given)) this.fetcher.missPollResponses(app);
    sending.isOnItsWay = true;
    try {
      await sendOnce(sending, given, this.getComing(app, given.poll), () =>
        this.Response.submitSimpleResponse({
          ...given,
          app,
          response_type: 'asd',
          anonymous_id: this.participants.current().anonymousId,
        }),
      );
      sending.sent = undefined;
    } finally {
      sending.isOnItsWay = false;
    }
  }

  /** What is answered from here on is another answer, though it may say the same. */
  forget(app: string, poll: number): void {
    const sending = this.getSending(app, poll);
    if (sending.sent) sending.sent = { ...sending.sent, what: undefined };
  }

  private getSending(app: string, poll: number): Sending {
    return this.drafts.draft<Sending>(app, `sent ${poll}`, { sent: undefined });
  }

  private getComing(app: string, poll: number): Coming<PollResponse, Given | undefined> {
    return {
      getListed: () =>
        this.fetcher.hasPollResponses(app) ? this.Response.cache.query({ poll }) : undefined,
      isSent: ({ person, anonymous_id }) =>
        isOwn(this.participants.current(), person, anonymous_id),
      // The server has no list for visitors: theirs come as messages.
      ask: () =>
        this.participants.current().anonymousId
          ? wait(MOMENT)
          : this.fetcher.fetchPollResponses(app),
    };
  }
}
