import { appOnShow } from '@app/data/app/app-on-show';
import { inject } from '@app/kit';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { findSent, sendOnce, type Attempt, type Coming } from '@app/data/requests/send-once';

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
}

const EMPTY: Draft = { text: '', sent: undefined };

/** Keeps what is typed at a place, and sends it once. Make one in a field of a component. */
export class Outbox<T extends Said> {
  private readonly app = appOnShow();
  private readonly failures = inject('$txFailures');
  private readonly drafts = inject(DraftsService);
  private readonly coming: Coming<T, string>;

  constructor(private readonly rules: Rules<T>) {
    this.coming = {
      ...rules,
      isSent: (record, text) => record.text === text && rules.isOwn(record),
    };
    inject('$scope').$watch(() => {
      const { draft } = this;
      if (draft.sent && !this.isSending) {
        if (findSent(draft, this.coming)) settle(draft);
        else if (restOf(draft.text, draft.sent.what) === undefined) draft.sent = undefined;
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
    const text = (draft.sending = draft.text);
    let hasCome = false;
    try {
      hasCome = !!(await sendOnce(draft, text, this.coming, () => save(text)));
      if (hasCome) settle(draft);
    } catch (failure) {
      this.failures.tell(failure);
    }
    draft.sending = undefined;
    return hasCome;
  }
}

/** What was typed since stays. */
function settle(draft: Draft): void {
  const { sending, sent, text } = draft;
  const rest = restOf(text, sending ?? sent!.what) ?? text;
  Object.assign(draft, { text: rest, sent: undefined, photo: undefined });
}

/** What was typed behind it; nothing where that has become another text, as "Ok" in "Okay". */
function restOf(text: string, gone: string): string | undefined {
  const rest = text.startsWith(gone) ? text.slice(gone.length) : undefined;
  return rest === undefined || /^\S/.test(rest) ? undefined : rest.trimStart();
}
