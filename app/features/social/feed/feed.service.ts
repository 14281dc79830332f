import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { FeedPost, type PostRecord } from './feed.models';

export const FeedPostSearchKeys = ['text'] as const;

@Injectable()
export class FeedPostService {
  private readonly posts = inject(FeedPost).cache;

  getFeedPostsForModule({ id }: Pick<Module, 'id'>): readonly PostRecord[] {
    return this.posts.query({ module: id });
  }
}
