import { model, type Entity } from '@app/data/models/model';

export interface BannerAdRecord {
  id: number;
  image: string;
  url: string;
  /** Only on an ad that rests. */
  is_active?: false;
}

export type BannerAd = Entity<BannerAdRecord>;

export const $txBannerAd = model<BannerAdRecord>('$txBannerAd', {
  path: 'apps/:app/banner-ads/:id/',
  cache: 'bannerad',
  actions: {
    query: { method: 'GET', path: 'apps/:app/banner-ads/?is_active=true', isList: true },
  },
});
