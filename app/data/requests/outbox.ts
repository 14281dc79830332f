import { inject } from '@app/kit';
import { inTime } from '../loading/wait';
import { TypedService } from '../storage/typed.service';

/** What is typed, and what has become of it. */
export interface Draft {
  text: string;
  /** What went out while nobody knows whether it came, and the newest record of that time. */
  sent?: { text: string; after: number };
  /** What is on its way. */
  sending?: string;
  /** The chosen file; once that is uploaded, its address. */
  photo?: File | string;
}

interface Said {
  readonly id: number;
  readonly text: string;
}

interface Rules<T> {
  /** Where it is typed: see `TypedService`. */
  place(): string;
  /** The records among which it comes; nothing while it is not known which there are. */
  getListed(): readonly T[] | undefined;
  isOwn(record: T): boolean;
  /** Reads the latest of them. */
  ask(): PromiseLike<unknown>;
}

/** How long a failure waits for the list that may hold the record all the same. */
const LONGEST = 5000;
const EMPTY: Draft = { text: '', sent: undefined };

/**
 * Keeps what is typed at a place, and sends it once. Where a request fails, its answer alone may be lost: then the
 * event's channel or the next list brings the record, and it leaves the field. Make one in a field of a component.
 */
export class Outbox<T extends Said> {
  private readonly app = inject('$uiRouterGlobals').params['appUrl'] as string;
  private readonly failures = inject('$txFailures');
  private readonly typed = inject(TypedService);

  constructor(private readonly rules: Rules<T>) {
    inject('$scope').$watch(() => {
      const { draft } = this;
      if (draft.sent && !this.isSending) {
        if (this.hasCome(draft)) settle(draft);
        else if (!draft.text.startsWith(draft.sent.text)) draft.sent = undefined;
      }
      // As this changes, the digest goes round again, and the device is told.
      return draft.sent;
    });
  }

  get draft(): Draft {
    return this.typed.draft(this.app, this.rules.place(), EMPTY);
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
    draft.sending = draft.text;
    let hasCome = false;
    try {
      hasCome = await this.deliver(draft, save);
    } catch (failure) {
      this.failures.tell(failure);
    }
    if (hasCome) settle(draft);
    draft.sending = undefined;
    return hasCome;
  }

  private async deliver(
    draft: Draft,
    save: (text: string) => PromiseLike<unknown>,
  ): Promise<boolean> {
    const text = draft.sending!;
    // An earlier try may have got through.
    if (draft.sent?.text === text && (await this.look(draft))) return true;
    const listed = this.rules.getListed();
    draft.sent = listed && { text, after: Math.max(0, ...listed.map(({ id }) => id)) };
    try {
      return !!(await save(text));
    } catch (failure) {
      if (await this.look(draft).catch(() => false)) return true;
      throw failure;
    }
  }

  /** Fails where nobody can tell: then the next try looks first. */
  private async look(draft: Draft): Promise<boolean> {
    if (draft.sent && !this.hasCome(draft)) {
      const hasAsked = await inTime(
        this.rules.ask().then(() => true),
        LONGEST,
      );
      if (!hasAsked) throw new Error('The list has not come.');
      if (!this.hasCome(draft)) draft.sent = undefined;
    }
    return !!draft.sent;
  }

  private hasCome({ sent }: Draft): boolean {
    const isSent = (record: T) =>
      record.id > sent!.after && record.text === sent!.text && this.rules.isOwn(record);
    return !!sent && !!this.rules.getListed()?.some(isSent);
  }
}

/** What was typed since stays. */
function settle(draft: Draft): void {
  const { sending, sent, text } = draft;
  const gone = sending ?? sent!.text;
  const rest = text.startsWith(gone) ? text.slice(gone.length).trimStart() : text;
  Object.assign(draft, { text: rest, sent: undefined, photo: undefined });
}
