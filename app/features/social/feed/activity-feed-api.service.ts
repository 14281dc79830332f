import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { HttpClient } from '@app/data/requests/http-client';
import { publish } from '@app/kit';
import type { PostRecord } from './feed.models';

declare module '@app/kit' {
  interface Services {
    activityFeedApiService: ActivityFeedApiService;
  }
}

export interface PostsPage {
  results: PostRecord[];
  /** The address of the next page; nothing on the last one. */
  next?: string | null;
}

@Injectable({ providedIn: 'root' })
export class ActivityFeedApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  /** The newest posts first. `moved` tells by how many the list has grown since page 0 was read. */
  getPosts(
    app: string,
    module: number,
    page: number,
    limit: number,
    moved = 0,
  ): Observable<PostsPage> {
    const path = this.environment.url('apps/:app/feedposts/table/', { app });
    const offset = Math.max(0, page * limit + moved);
    const query = new URLSearchParams({
      module__module: String(module),
      offset: String(offset),
      limit: String(limit),
    });
    return this.http.get(`${path}?${query}`);
  }

  getPost(app: string, id: number): Observable<PostRecord> {
    return this.http.get(this.environment.url('apps/:app/feedposts/:id/', { app, id }));
  }

  deletePost(app: string, id: number): Observable<unknown> {
    return this.http.delete(this.environment.url('apps/:app/feedposts/:id/', { app, id }));
  }
}

publish('activityFeedApiService', ActivityFeedApiService);
