import { inject, Injectable } from '@angular/core';
import { PolyfillService } from '@app/kit';
import '@app/data/identity/auth-token.service';

/** What the signed-in person's own record notes about alerts, until it is read again. */
@Injectable({ providedIn: 'root' })
export class ProfileService {
  private readonly older = inject(PolyfillService);

  pushArchivedAlert(id: number): void {
    this.change((ids) => [...ids.filter((other) => other !== id), id]);
  }

  removeArchivedAlert(id: number): void {
    this.change((ids) => ids.filter((other) => other !== id));
  }

  private change(update: (ids: number[]) => number[]): void {
    const token = this.older.get('$txAuthToken');
    const person = token.getPerson();
    if (!person) return;
    person.archived_alerts = update(person.archived_alerts ?? []);
    token.setPerson(person);
  }
}
