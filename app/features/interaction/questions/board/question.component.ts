import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { People, type Person } from '@app/data/people/people.models';
import { Component, inject } from '@app/kit';
import '@app/shared/dates/date.filters';
import type { AppComponent } from '@app/shell/app/app.component';
import { QandaVote, type QuestionRecord } from '../questions.models';
import template from './question.component.html';
import style from './question.component.css';
import './welbury-subheader.component';

/** A question, who asked it, and its votes. */
@Component({
  selector: 'txQandaQuestionListItem',
  inputs: {
    question: '<',
    disableVoting: '<?',
    hideName: '<?',
    hideDate: '<?',
    hideVoteCount: '<?',
    hideCompanyName: '<?',
    pendingModeration: '<?',
  },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class QuestionComponent {
  question!: QuestionRecord;
  disableVoting?: boolean;
  hideName?: boolean;
  hideDate?: boolean;
  hideVoteCount?: boolean;
  hideCompanyName?: boolean;
  pendingModeration?: boolean;
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;

  private readonly Vote = inject(QandaVote);
  private readonly failures = inject('$txFailures');
  private readonly participants = inject(ParticipantService);
  private readonly people = inject(People).cache;
  private readonly service = inject('qandaService');
  private sending = false;

  vote(): void {
    if (this.isUsersQuestion() || this.userHasVoted() || this.sending) return;
    this.sending = true;
    const { question } = this;
    const { anonymousId: anonymous_id } = this.participants.current();
    const vote = { app: this.txApp.getUrlName(), question: question.id };
    this.Vote.voteOnQuestion({}, anonymous_id ? { ...vote, anonymous_id } : vote)
      .$promise.then(
        (saved) => this.service.onQuestionVote(question, saved),
        (failure) => this.failures.tell(failure),
      )
      .finally(() => (this.sending = false));
  }

  isUsersQuestion(): boolean {
    const { asked_by, anonymous_id } = this.question;
    return isOwn(this.participants.current(), asked_by, anonymous_id);
  }

  userHasVoted(): boolean {
    return this.service.hasVoted(this.question.id, this.participants.current());
  }

  showPersonName(): boolean {
    return !this.hideName && !!this.getPersonWhoAskedQuestion();
  }

  showCompanyName(): boolean {
    return !this.hideCompanyName && !!this.getCompanyName();
  }

  getPersonWhoAskedQuestion(): string | undefined {
    return this.question.asked_by ? this.getAsker()?.getFullName() : 'Anonymous';
  }

  getCompanyName(): string | undefined {
    return this.getAsker()?.company;
  }

  getAsker(): Person | undefined {
    return this.people.single(this.question.asked_by);
  }
}
