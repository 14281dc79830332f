import { Component } from '@app/kit';
import type { Dialog } from '../dialog';
import template from './message-dialog.component.html';

export interface MessageButton<Result> {
  text: string;
  value: Result;
}

/** A title, a plain text and buttons, of which the last one is what most people want. */
@Component({
  selector: 'txMessageDialog',
  template,
  inputs: { dialog: '<', title: '<', text: '<', buttons: '<' },
})
export class MessageDialogComponent<Result> {
  dialog!: Dialog<Result>;
  title?: string;
  text?: string;
  buttons!: MessageButton<Result>[];
}
