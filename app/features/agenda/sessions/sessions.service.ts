import { inject, Injectable } from '@app/kit';
import type { ModuleRecord } from '@app/shell/modules/modules.models';
import { Session } from './sessions.models';

declare module '@app/kit' {
  interface Services {
    SessionService: SessionService;
  }
}

/** The fields in which the search over a whole event looks. */
export const SessionSearchKeys = ['title', 'description'] as const;

@Injectable('SessionService')
export class SessionService {
  private readonly sessions = inject(Session).cache;

  getSessionsForModule({ id }: Pick<ModuleRecord, 'id'>): readonly Session[] {
    return this.sessions.query({ agenda: id });
  }
}
