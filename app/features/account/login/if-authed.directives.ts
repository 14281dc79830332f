import { Directive, inject } from '@app/kit';

/** Shows its element only while somebody is signed in. */
@Directive({ selector: 'ifAuthed' })
export class IfAuthedDirective {
  private readonly element = inject('$element')[0]!;
  private readonly token = inject('$txAuthToken');

  $doCheck(): void {
    this.element.classList.toggle('tx-for-signed-in', !this.token.isAuthenticated());
  }
}

/** Shows its element only while nobody is signed in. */
@Directive({ selector: 'ifNotAuthed' })
export class IfNotAuthedDirective {
  private readonly element = inject('$element')[0]!;
  private readonly token = inject('$txAuthToken');

  $doCheck(): void {
    this.element.classList.toggle('tx-for-visitors', this.token.isAuthenticated());
  }
}
