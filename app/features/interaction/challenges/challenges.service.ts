import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { $txChallenge, type Challenge, type ChallengeRecord } from './challenges.models';

export const ChallengeSearchKeys = ['title', 'description'] as const;

/** Whether players see a challenge. */
export function isOpen({ hidden, closed }: ChallengeRecord): boolean {
  return !hidden && !closed;
}

@Injectable()
export class ChallengeService {
  private readonly challenges = inject($txChallenge).cache;

  getChallengesForModule({ id }: Pick<Module, 'id'>): readonly Challenge[] {
    return this.challenges.query({ module: id }, isOpen);
  }
}
