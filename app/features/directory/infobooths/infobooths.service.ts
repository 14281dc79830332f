import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { $txInfobooth, type BoothRecord } from './infobooths.models';

export const InfoboothSearchKeys = [
  'title' as const,
  ({ content_panels }: BoothRecord): string[] =>
    (content_panels ?? []).flatMap(({ title, content }) => [title, content]),
];

@Injectable()
export class InfoboothService {
  private readonly booths = inject($txInfobooth).cache;

  isInModule({ id }: Pick<Module, 'id'>, booth: Pick<BoothRecord, 'module'>): boolean {
    return booth.module === id;
  }

  getInfoboothsForModule(module: Pick<Module, 'id'>): readonly BoothRecord[] {
    return this.booths.query((booth) => this.isInModule(module, booth));
  }
}
