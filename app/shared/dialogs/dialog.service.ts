import { ApplicationRef, createComponent, type Type as NewerType } from '@angular/core';
import type { IPromise } from 'angular';
import { inject, Injectable, later, selectorOf, type Type } from '@app/kit';
import type { TranslationKey } from '../languages/languages';
import { holdOpened } from '../navigation/hold-taps';
import type { Dialog, DialogContent, DialogOptions } from './dialog';
import { errorText } from './error-parser';
import {
  MessageDialogComponent,
  type MessageButton,
} from './message-dialog/message-dialog.component';
import { partOnTop } from './toasts';
import { topLayerChanged } from './top-layer';

declare module '@app/kit' {
  interface Services {
    $txDialog: DialogService;
  }
}

interface Message {
  title?: string;
  content?: string;
}

/** Removes what was put into a dialog. */
type Cleanup = () => void;

/**
 * Shows dialogs: messages, questions and any component of either layer.
 *
 *   this.dialogs.open(TermsDialogComponent, { label: 'Terms', inputs: { app } }).result
 *
 * The component has an input `dialog` (`dialog!: Dialog<boolean>`, or `input.required<Dialog<boolean>>()`)
 * and ends with `this.dialog.close(true)`. Escape, a tap beside the dialog and the browser's "back"
 * dismiss it. Its template is made of `.tx-dialog-head`, `.tx-dialog-body` (which scrolls) and
 * `.tx-dialog-actions`. Angular services come here by `inject(PolyfillService).get('$txDialog')`.
 */
@Injectable('$txDialog')
export class DialogService {
  private readonly $compile = inject('$compile');
  private readonly $log = inject('$log');
  private readonly $q = inject('$q');
  private readonly $rootScope = inject('$rootScope');
  private readonly $translate = inject('$translate');
  private readonly newerLayer = later(ApplicationRef);
  private readonly onShow = new Set<Dialog<unknown>>();

  constructor() {
    // The attendee has left the screen that the dialog belongs to.
    inject('$transitions').onStart({}, (transition) => {
      if (transition.options().source === 'url') this.closeOpenDialog();
    });
  }

  open<Result, Content>(
    component: Type<Content & DialogContent<Result>>,
    options: DialogOptions<Content>,
  ): Dialog<Result> {
    const element = createElement(options);
    // Until it is in sight a second tap would open another one.
    holdOpened(partOnTop());
    let settle!: (result?: Result) => void;
    const result = new Promise<Result | undefined>((resolve) => (settle = resolve));
    const opened = new Promise<void>((resolve) => {
      setTimeout(() => {
        if (!this.onShow.has(dialog)) return;
        // The first field gets the focus, so it must be drawn by now.
        this.$rootScope.$apply();
        element.showModal();
        topLayerChanged();
        resolve();
      });
    });
    const dialog: Dialog<Result> = {
      opened,
      result,
      close: (value) => {
        if (!this.onShow.delete(dialog)) return;
        element.close();
        cleanup();
        element.remove();
        topLayerChanged();
        settle(value);
      },
    };
    element.addEventListener('close', () => dialog.close());
    document.body.append(element);
    this.onShow.add(dialog);
    const cleanup = this.fill(element, component, { ...options.inputs, dialog });
    return dialog;
  }

  /** Shows a plain text with buttons of your own, and gives the value of the one that was pressed. */
  ask<Result>(message: Message, buttons: MessageButton<Result>[]): Dialog<Result> {
    const { title, content: text } = message;
    return this.open(MessageDialogComponent<Result>, {
      label: [title, text].filter(Boolean).join('. '),
      inputs: { title, text, buttons },
    });
  }

  /** Settles when "OK" was pressed, and is rejected when the message was dismissed otherwise. */
  ok(message: Message): IPromise<void> {
    if (!message) throw new Error('No data passed to ok() call');
    return this.$$show(message.title, message.content);
  }

  /** Settles on "OK"; anything else rejects. */
  confirm(message: Message = {}): IPromise<void> {
    return this.affirmed(message, [
      { text: this.capitals('CANCEL'), value: false },
      { text: this.capitals('ERROR_ALERT_OK'), value: true },
    ]);
  }

  /** Says that the connection failed, and gives whether to try again. */
  async offerRetry(): Promise<boolean> {
    const content = this.$translate.instant('ERROR_APP_FAILED_TO_LOAD_B');
    const text = this.$translate.instant('ERROR_APP_FAILED_RETRY');
    return !!(await this.ask({ content }, [{ text, value: true }]).result);
  }

  /** Takes any failure as it comes; the fallback shows when it holds no message. */
  error(error: unknown, fallback?: unknown): IPromise<void> {
    const text = errorText(error, fallback);
    this.$log.error(text);
    return this.$$show(this.$translate.instant('ERROR_ALERT_TITLE'), text);
  }

  $$show(title?: string, content?: string): IPromise<void> {
    return this.affirmed({ title, content }, [
      { text: this.capitals('ERROR_ALERT_OK'), value: true },
    ]);
  }

  /** Closes whatever is open: for what leads away from the screen. */
  closeOpenDialog(): void {
    for (const dialog of [...this.onShow].reverse()) dialog.close();
  }

  private capitals(key: TranslationKey): string {
    return this.$translate.instant(key).toUpperCase();
  }

  /** An AngularJS promise, which is silent when nobody handles that a message was dismissed. */
  private affirmed(message: Message, buttons: MessageButton<boolean>[]): IPromise<void> {
    return this.$q((resolve, reject) => {
      void this.ask(message, buttons).result.then((isOk) => (isOk ? resolve() : reject()));
    });
  }

  private fill(element: HTMLElement, component: object, inputs: Record<string, unknown>): Cleanup {
    const selector = selectorOf(component);
    return selector
      ? this.fillWithOlder(element, selector, inputs)
      : this.fillWithNewer(element, component as NewerType<unknown>, inputs);
  }

  private fillWithOlder(
    element: HTMLElement,
    selector: string,
    inputs: Record<string, unknown>,
  ): Cleanup {
    const content = document.createElement(dashed(selector));
    for (const name of Object.keys(inputs)) content.setAttribute(dashed(name), `inputs.${name}`);
    element.append(content);
    const scope = Object.assign(this.$rootScope.$new(true), { inputs });
    const compiled = this.$compile(content)(scope);
    return () => {
      scope.$destroy();
      compiled.remove();
    };
  }

  private fillWithNewer(
    element: HTMLElement,
    component: NewerType<unknown>,
    inputs: Record<string, unknown>,
  ): Cleanup {
    const page = this.newerLayer();
    const content = createComponent(component, { environmentInjector: page.injector });
    for (const [name, value] of Object.entries(inputs)) content.setInput(name, value);
    element.append(content.location.nativeElement as HTMLElement);
    page.attachView(content.hostView);
    content.changeDetectorRef.detectChanges();
    return () => content.destroy();
  }
}

function createElement({ label, size = 'card', keepsOpen }: DialogOptions<unknown>) {
  const element = document.createElement('dialog');
  element.className = `tx-dialog is-${size}`;
  element.setAttribute('aria-label', label);
  if (!keepsOpen) closeOnTapBeside(element);
  return element;
}

/** The element itself is hit only beside its content. A drag that began inside does not count. */
function closeOnTapBeside(element: HTMLDialogElement): void {
  let beganBeside = false;
  element.addEventListener('pointerdown', ({ target }) => (beganBeside = target === element));
  element.addEventListener('click', ({ target }) => {
    if (beganBeside && target === element) element.close();
  });
}

function dashed(name: string): string {
  return name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
}
