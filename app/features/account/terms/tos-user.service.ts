import { inject, Injectable } from '@app/kit';
import { TosService } from '@app/data/identity/tos.service';
import { TosDialogService } from './tos-dialog.service';

declare module '@app/kit' {
  interface Services {
    tosUserService: TosUserService;
  }
}

/** Whoever is signed in must have accepted the event's terms. */
@Injectable('tosUserService')
export class TosUserService {
  private readonly dialog = inject(TosDialogService);
  private readonly terms = inject(TosService);
  private readonly token = inject('$txAuthToken');

  /** False when the terms were declined: nobody is signed in then. Fails when it cannot be known. */
  async checkAndShowDialog(): Promise<boolean> {
    if (!this.token.isAuthenticated()) return true;
    const { has_agreed } = await this.terms.hasAccepted();
    if (has_agreed || (await this.dialog.show())) return true;
    this.token.clear();
    return false;
  }
}
