import { appOnShow } from '@app/data/app/app-on-show';
import { afterPicture, inject } from '@app/kit';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { nextBurst } from '@app/data/realtime/bursts';
import { findSent, sendOnce, type Attempt, type Coming } from '@app/data/requests/send-once';
import { catchFocus } from '@app/shared/navigation/lost-focus';

/** What is typed, and what has become of it. */
export interface Draft extends Attempt<string> {
  text: string;
  /** What is on its way. */
  sending?: string;
  /** The chosen file; once that is uploaded, its address. */
  photo?: File | string;
}

interface Said {
  readonly id: number;
  readonly text: string;
}

interface Rules<T> extends Omit<Coming<T, string>, 'isSent'> {
  /** Where it is typed: see `DraftsService`. */
  place(): string;
  isOwn(record: T): boolean;
  /** The server has all that was typed: its answer may have told, or its record, however late that has come. */
  onSent?(): void;
}

const EMPTY: Draft = { text: '', sent: undefined };

/** Keeps what is typed at a place, and sends it once. Make one in a field of a component. */
export class Outbox<T extends Said> {
  private readonly app = appOnShow();
  private readonly failures = inject('$txFailures');
  private readonly drafts = inject(DraftsService);
  private readonly host = inject('$element')[0]!;
  private readonly coming: Coming<T, string>;

  constructor(private readonly rules: Rules<T>) {
    this.coming = {
      ...rules,
      isSent: (record, text) => record.text === text && rules.isOwn(record),
    };
    inject('$scope').$watch(() => {
      const { draft } = this;
      if (draft.sent && !this.isSending) {
        if (findSent(draft, this.coming)) this.settle(draft);
        else if (!draft.text && draft.sent.what) draft.sent = undefined;
      }
      // As this changes, the digest goes round again, and the device is told.
      return draft.sent;
    });
  }

  get draft(): Draft {
    return this.drafts.draft(this.app, this.rules.place(), EMPTY);
  }

  get isSending(): boolean {
    return this.draft.sending !== undefined;
  }

  /**
   * Tells whether the server has it; if not, the attendee has been told why. `save` gives nothing where it was not sent,
   * as nobody is there any more to send it.
   */
  async send(save: (text: string) => PromiseLike<unknown>): Promise<boolean> {
    const { draft } = this;
    if (this.isSending) return false;
    // The button that was pressed is switched off: the focus stays with the text, and a phone's keyboard open.
    const field = this.host.querySelector('textarea');
    field?.focus({ preventScroll: true });
    const text = (draft.sending = draft.text);
    let hasCome = false;
    try {
      hasCome = !!(await sendOnce(draft, text, this.coming, () => save(text)));
    } catch (failure) {
      // Where no list has told, the event's channel may have: to be handed on in a moment.
      if (draft.sent && !draft.sent.isKnown) await nextBurst();
      hasCome = !!findSent(draft, this.coming);
      if (!hasCome) this.failures.tell(failure);
    }
    if (hasCome) this.settle(draft);
    // A form may hide its field meanwhile.
    else afterPicture(() => catchFocus(field));
    draft.sending = undefined;
    return hasCome;
  }

  /** Lines that were typed below it stay. So does what it has become since: "Ok" is no part of "Okay" or "Ok then". */
  private settle(draft: Draft): void {
    const { sending, sent, text } = draft;
    const gone = sending ?? sent!.what;
    draft.sent = undefined;
    if (!`${text}\n`.startsWith(`${gone}\n`)) return;
    Object.assign(draft, { text: text.slice(gone.length).trimStart(), photo: undefined });
    if (!draft.text) this.rules.onSent?.();
  }
}
