import { Component } from '@app/kit';
import style from './containers.component.css';

/** The full-width area of a list. */
@Component({
  selector: 'txContent',
  template: '<div class="tx-content-content" ng-transclude></div>',
  style,
  transclude: true,
})
export class ContentComponent {}

/** Shows its content, or while `loading` is true that more is to come. */
@Component({
  selector: 'txLoadableContainer',
  template: `
    <div ng-show="!$ctrl.isLoading()" ng-transclude></div>
    <div
      ng-if="$ctrl.isLoading()"
      class="tx-progress"
      role="status"
      aria-label="{{ 'SHARED_LOADING_CAPS' | translate }}"
    ></div>
  `,
  transclude: true,
  inputs: { loading: '<' },
})
export class LoadableContainerComponent {
  loading?: boolean;

  isLoading(): boolean {
    return this.loading === true;
  }
}

/** A titled part of a screen; each of its three places may stay empty. */
@Component({
  selector: 'txSection',
  template: `
    <h2 ng-transclude="title"></h2>
    <div ng-transclude="content"></div>
    <footer ng-transclude="footer"></footer>
  `,
  transclude: {
    title: '?txSectionTitle',
    content: '?txSectionContent',
    footer: '?txSectionFooter',
  },
})
export class SectionComponent {}

/** The closing button in a dialog's head: `<tx-dialog-close ng-click="$ctrl.dialog.close()">`. */
@Component({
  selector: 'txDialogClose',
  template: `
    <button type="button" class="tx-icon-button" aria-label="{{ 'CLOSE' | translate }}">
      <tx-icon name="close"></tx-icon>
    </button>
  `,
})
export class DialogCloseComponent {}
