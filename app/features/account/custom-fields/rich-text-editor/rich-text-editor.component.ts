import type { INgModelController } from 'angular';
import { Component, inject } from '@app/kit';
import { cleanHtml, readRichText, RICH_TEXT } from '@app/shared/content/sanitizer';
import style from './rich-text-editor.component.css';

/**
 * Edits formatted text: `<tx-rich-text-editor label=".." ng-model="..">`. What is loaded, pasted, dropped
 * or handed on is free of anything that runs.
 */
@Component({
  selector: 'txRichTextEditor',
  template: `
    <div
      class="${RICH_TEXT}"
      role="textbox"
      aria-multiline="true"
      aria-label="{{ $ctrl.label }}"
      aria-disabled="{{ !!$ctrl.isReadOnly }}"
      data-placeholder="{{ $ctrl.label }}"
      ng-attr-contenteditable="{{ !$ctrl.isReadOnly }}"
    ></div>
  `,
  style,
  inputs: { label: '@', isReadOnly: '<?' },
  require: { model: 'ngModel' },
})
export class RichTextEditorComponent {
  label!: string;
  isReadOnly?: boolean;
  model!: INgModelController;
  private readonly host = inject('$element')[0]!;

  $postLink(): void {
    const area = this.host.querySelector<HTMLElement>('[role=textbox]')!;
    this.model.$render = () =>
      area.replaceChildren(readRichText(this.model.$viewValue ?? '', 'attendee').content);
    area.addEventListener('beforeinput', insertClean);
    area.addEventListener('input', () => {
      // A browser leaves a line break in what was emptied: then the placeholder would not show.
      if (!area.textContent?.trim() && !area.querySelector('img')) area.replaceChildren();
      this.model.$setViewValue(cleanHtml(area.innerHTML), 'input');
    });
    area.addEventListener('blur', () => this.model.$setTouched());
  }
}

/** Formatted text that is pasted or dropped. */
function insertClean(event: InputEvent): void {
  const html = event.dataTransfer?.getData('text/html');
  if (!html) return;
  event.preventDefault();
  // Deprecated, but nothing else leaves it to the browser to undo it.
  document.execCommand('insertHTML', false, cleanHtml(html));
}
