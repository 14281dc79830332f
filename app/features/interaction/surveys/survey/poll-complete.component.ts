import { Component, inject } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import { PollGroup, PollIntermission } from '../surveys.models';
import style from './poll-complete.component.css';

/** A page with a message: between the questions of a survey, or behind the last one. */
@Component({
  selector: 'txPollComplete',
  inputs: { message: '<', onContinue: '&?' },
  require: { survey: '?^^txPollGroup' },
  template: `
    <div class="tx-card tx-poll-page">
      <h1
        class="{{ $ctrl.message ? 'tx-visually-hidden' : 'message' }}"
        ng-if="!$ctrl.survey"
        translate="SURVEY_COMPLETE"
      ></h1>
      <div
        class="message"
        ng-if="$ctrl.isOrganisers()"
        compile-html="$ctrl.message"
        from-organiser
      ></div>
      <div class="message" ng-if="!$ctrl.isOrganisers()" compile-html="$ctrl.message"></div>
      <p class="message" ng-if="$ctrl.survey && !$ctrl.message" translate="SURVEY_COMPLETE"></p>
      <button type="button" ng-if="$ctrl.onContinue" ng-click="$ctrl.onContinue()">
        <span class="tx-round-icon"><tx-icon name="chevron_right"></tx-icon></span>
        <strong translate="CONTINUE"></strong>
      </button>
    </div>
  `,
  style,
})
export class PollCompleteComponent {
  message?: string;
  onContinue?: () => void;
  /** Nothing behind the last question. */
  survey?: object | null;

  private readonly groups = inject(PollGroup).cache;
  private readonly intermissions = inject(PollIntermission).cache;
  private readonly navigation = inject('$txNavigation');

  $onInit(): void {
    if (!this.survey) this.navigation.stamp();
  }

  /** Whether the organisers wrote the message: it may also come from the page's address, which anybody can write. */
  isOrganisers(): boolean {
    const { message } = this;
    const isIntermission = this.intermissions.query({ title: message }).length > 0;
    return isIntermission || this.groups.query({ completion_message: message }).length > 0;
  }
}
