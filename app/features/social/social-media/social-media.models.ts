import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export interface SocialMediaModuleRecord extends EventRecord {
  /** The module's id. */
  id: number;
  module: number;
  facebook_username: string;
  twitter_username: string;
  snapchat_username: string;
  youtube_username: string;
  linkedin: string;
  instagram_username: string;
  twitter_hashtags: string[];
}

export const $txSocialMediaModule = model<SocialMediaModuleRecord>('$txSocialMediaModule', {
  path: 'apps/:app/modules/:module/socialmedia/',
  cache: 'social-media',
  refuse: { create: 'Cannot save module without an id' },
});
