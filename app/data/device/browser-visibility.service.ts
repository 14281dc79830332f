import { BehaviorSubject } from 'rxjs';
import { Injectable } from '@app/kit';

/** Whether the attendee looks at the page: screens read their data again when it comes back. */
@Injectable()
export class BrowserVisibilityService {
  private readonly visibility = new BehaviorSubject(true);
  readonly isVisible$ = this.visibility.asObservable();

  constructor() {
    document.addEventListener('resume', () => this.visibility.next(true));
    document.addEventListener('pause', () => this.visibility.next(false));
    document.addEventListener('visibilitychange', () =>
      this.visibility.next(!this.isDocumentHidden()),
    );
  }

  get visible(): boolean {
    return this.visibility.value;
  }

  isDocumentHidden(): boolean {
    return document.hidden;
  }
}
