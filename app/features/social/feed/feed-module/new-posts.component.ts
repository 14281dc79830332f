import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { publishComponent } from '@app/kit';

/** How many posts a refresh would bring. It lies over the posts, so that nothing moves when it comes. */
@Component({
  selector: 'tx-new-posts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (newPosts() > 0) {
      <button
        type="button"
        class="tx-button is-primary"
        [disabled]="isBusy()"
        [style.background]="primaryColor()"
      >
        {{ newPosts() }} New Posts
      </button>
    }
  `,
  styles: `
    :host {
      position: sticky;
      top: var(--tx-space-2);
      z-index: 1;
      display: block;
      height: 0;
    }

    button {
      width: 100%;
      height: 3em;
      box-shadow: var(--tx-shadow-2);
    }
  `,
})
export class NewPostsComponent {
  readonly newPosts = input.required<number>();
  readonly primaryColor = input<string>();
  readonly isBusy = input(false);
}

publishComponent('txNewPosts', NewPostsComponent);
