import { Injectable } from '@app/kit';
import type { Session, SessionCapacity } from './sessions.models';

/** How many places sessions have left, as it was last told. Their records come without it, and all cards show it. */
@Injectable()
export class FreePlacesService {
  /** By event and session, for ids repeat between events. Another map after each change. */
  known: ReadonlyMap<string, number> = new Map();

  of({ app, id }: Pick<Session, 'app' | 'id'>): number | undefined {
    return this.known.get(`${app}/${id}`);
  }

  note(app: string, told: readonly SessionCapacity[]): void {
    const places = told.map(
      ({ id, remaining_places }) => [`${app}/${id}`, remaining_places] as const,
    );
    this.known = new Map([...this.known, ...places]);
  }
}
