import { h, thunk, type VNode } from 'snabbdom';
import { fullName, initials } from '@app/data/people/people.models';
import { Component, derived, inject } from '@app/kit';
import '@app/shared/lists/long-list.component';
import '@app/shared/nodes/nodes';
import type { PersonIconNode } from '@app/shared/nodes/nodes';
import type { LeaderboardEntry } from '../challenges.models';
import style from './leaderboard-list.component.css';

interface Place extends LeaderboardEntry {
  /** The player's, by which the list tells its rows apart. */
  id?: number;
  position: number;
}

interface Surroundings {
  icons: PersonIconNode;
  /** "Points" */
  points: string;
  /** The attendee's own id. */
  me?: number;
}

/** The players of a game, the best first. */
@Component({
  selector: 'txGamificationLeaderboardListBeta',
  inputs: { leaderboard: '<' },
  template: `
    <tx-long-list
      items="$ctrl.places()"
      row="$ctrl.row()"
      row-height="72"
      look="tx-list"
    ></tx-long-list>
  `,
  style,
})
export class LeaderboardListComponent {
  leaderboard?: readonly LeaderboardEntry[];

  private readonly $translate = inject('$translate');
  private readonly icons = inject('$vdPersonIcon');
  private readonly token = inject('$txAuthToken');

  readonly places = derived(() => [this.leaderboard], ranked);
  readonly row = derived(
    () => [this.$translate.instant('GAMIFICATION_POINTS'), this.token.getPerson()?.id],
    (points, me) => {
      const around: Surroundings = { icons: this.icons, me, points };
      return (place: Place) => thunk('li', place.id ?? place.position, placeRow, [place, around]);
    },
  );
}

/** Of two with as many points, whoever had them first. */
function ranked(leaderboard: readonly LeaderboardEntry[] = []): Place[] {
  const since = ({ last_correct_answer_time: time }: LeaderboardEntry) =>
    time ? Date.parse(time) : Infinity;
  return [...leaderboard]
    .sort((a, b) => b.score - a.score || compare(since(a), since(b)))
    .map((entry, index) => ({ ...entry, id: entry.person_inline?.id, position: index + 1 }));
}

/** Two without a time are equal, which a difference of infinities would not say. */
function compare(a: number, b: number): number {
  return a === b ? 0 : a - b;
}

function placeRow(place: Place, { icons, me, points }: Surroundings): VNode {
  const { person_inline: player, position, score } = place;
  const best = position === 1 ? '.is-first.is-best' : position <= 3 ? '.is-best' : '';
  return h('li', [
    h(`div.tx-row.place${best}`, [
      h('b.position', `${position}`),
      ...(player
        ? [
            icons.create({
              image: player.app_picture,
              text: initials(player.first_name, player.last_name),
            }),
            h('span.is-wide', [
              h('strong', [h('bdi', fullName(player.first_name, player.last_name))]),
              h('small', `${score} ${points}`),
            ]),
            player.id === me ? h('tx-icon', { attrs: { name: 'star' } }) : undefined,
          ]
        : []),
    ]),
  ]);
}
