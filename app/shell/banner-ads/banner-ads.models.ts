import type { EventRecord } from '@app/data/record';

export interface BannerAdRecord extends EventRecord {
  id: number;
  image: string;
  url: string;
  is_active: boolean;
}
