import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { FeedPost, type FeedModuleRecord, type Post } from './feed.models';

export const FeedPostSearchKeys = ['text'] as const;

type InModule = Pick<Post, 'module'>;

@Injectable()
export class FeedPostService {
  private readonly posts = inject(FeedPost).cache;

  isInFeedModule({ module }: Pick<FeedModuleRecord, 'module'>, post: InModule): boolean {
    return post.module === module;
  }

  isInModule({ id }: Pick<Module, 'id'>, post: InModule): boolean {
    return post.module === id;
  }

  getFeedPostsForModule(module: Pick<Module, 'id'>): readonly Post[] {
    return this.posts.query((post) => this.isInModule(module, post));
  }
}
