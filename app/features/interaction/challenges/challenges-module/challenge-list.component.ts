import { h, thunk, type VNode } from 'snabbdom';
import { Component, derived, inject } from '@app/kit';
import { backgroundOf } from '@app/shared/images/background';
import '@app/shared/lists/long-list.component';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import { isOpen } from '../challenges.service';
import type { ChallengeRecord } from '../challenges.models';
import style from './challenge-list.component.css';

/** What all cards of a list share. */
interface Surroundings {
  /** "Points" */
  points: string;
  address(challenge: ChallengeRecord): string;
}

/** Challenges to open, each with the points that it gives. */
@Component({
  selector: 'txChallengeListBeta',
  inputs: { challenges: '<' },
  require: { analytics: '?^^txAnalytics' },
  template: `
    <tx-long-list
      items="$ctrl.shown()"
      row="$ctrl.row()"
      row-height="84"
      look="tx-list"
      on-tap="$ctrl.open(item)"
    ></tx-long-list>
  `,
  style,
})
export class ChallengeListComponent {
  challenges?: readonly ChallengeRecord[];
  analytics?: AnalyticsDirective | null;

  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly routes = inject('GamificationRoutes');

  readonly shown = derived(
    () => [this.challenges],
    (challenges = []) => challenges.filter(isOpen),
  );
  readonly row = derived(
    () => [this.$translate.instant('GAMIFICATION_POINTS')],
    (points) => {
      const start = this.$state.href(this.routes.CHALLENGE, { challengeId: 0 }).slice(0, -1);
      const around: Surroundings = { points, address: ({ id }) => start + id };
      return (challenge: ChallengeRecord) =>
        thunk('li', challenge.id, challengeRow, [challenge, around]);
    },
  );

  open({ id }: ChallengeRecord): void {
    this.analytics?.createAnalytics({
      label: 'challenge_list_item',
      label_value: id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
    void this.$state.go(this.routes.CHALLENGE, { challengeId: id });
  }
}

function challengeRow(challenge: ChallengeRecord, { address, points }: Surroundings): VNode {
  const { image, points_awarded, title } = challenge;
  return h('li', [
    h('a.tx-row.challenge', { attrs: { href: address(challenge) } }, [
      image
        ? h('span.picture', { style: { backgroundImage: backgroundOf(`${image}?d=160x128`) } })
        : undefined,
      h('strong.is-wide', [h('bdi', title)]),
      h('span.points', [h('b', `${points_awarded}`), h('small', points)]),
    ]),
  ]);
}
