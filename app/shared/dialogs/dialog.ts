import type { InputSignal } from '@angular/core';

/** A dialog on show. The component inside has it as its input `dialog`. */
export interface Dialog<Result = void> {
  /** What the dialog was closed with; nothing when it was dismissed. It never fails. */
  readonly result: Promise<Result | undefined>;
  /** Settles when the dialog is in sight: content that measures itself waits for this. */
  readonly opened: Promise<void>;
  close(result?: Result): void;
}

/** A component of either layer that can be shown in a dialog. */
export interface DialogContent<Result> {
  dialog: Dialog<Result> | InputSignal<Dialog<Result>>;
}

export interface DialogOptions<Content> {
  /** Names the dialog to those who hear the page. */
  label: string;
  /** The component's other inputs, by field name. */
  inputs?: InputsOf<Content>;
  /** A card (default), a menu at the lower edge, a large card that fills a phone, or the whole screen. */
  size?: 'card' | 'sheet' | 'large' | 'screen';
  /** A tap beside the dialog does not close it: for what people write in. */
  keepsOpen?: boolean;
}

type InputsOf<Content> = {
  [Field in keyof Content]?: Content[Field] extends InputSignal<infer Value>
    ? Value
    : Content[Field];
};
