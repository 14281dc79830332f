import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { $txChallenge, type ChallengeRecord } from './challenges.models';

export const ChallengeSearchKeys = ['title', 'description'] as const;

@Injectable()
export class ChallengeService {
  private readonly challenges = inject($txChallenge).cache;

  getChallengesForModule({ id }: Pick<Module, 'id'>): readonly ChallengeRecord[] {
    return this.challenges.query({ module: id });
  }
}
