import { model, type Entity } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export interface BannerAdRecord extends EventRecord {
  id: number;
  image: string;
  url: string;
  is_active: boolean;
}

export type BannerAd = Entity<BannerAdRecord>;

export const $txBannerAd = model<BannerAdRecord>('$txBannerAd', {
  path: 'apps/:app/banner-ads/:id/',
  cache: 'bannerad',
  actions: {
    query: { method: 'GET', path: 'apps/:app/banner-ads/?is_active=true', isList: true },
  },
});
