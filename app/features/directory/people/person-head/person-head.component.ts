import { Component, inject } from '@app/kit';
import type { Person } from '@app/data/people/people.models';
import '@app/shared/buttons/contact-button.component';
import '@app/shared/images/image-preview/image-preview-dialog.service';
import '@app/shared/people/person-icon.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../if-people-field-visible.directive';
import { visibleFields } from '../visible-fields';
import template from './person-head.component.html';
import style from './person-head.component.css';

/** What a person's card lets others do, where the header stands in one. */
export interface PersonActions {
  isChatEnabled(): boolean;
  startChat(): void;
  scheduleMeetingEnabled(): boolean;
  onClickScheduleMeeting(): void;
}

/** Who somebody is and how to reach them: `<tx-person-card-header person="$ctrl.getRecipient()">`. */
@Component({
  selector: 'txPersonCardHeader',
  inputs: { person: '<' },
  require: { txApp: '^^txApp', card: '?^^txPersonCard' },
  template,
  style,
})
export class PersonHeadComponent implements PersonActions {
  /** It may still be on its way. */
  person?: Person;
  txApp!: Pick<AppComponent, 'getUrlName'>;
  card?: PersonActions | null;

  private readonly pictures = inject('$txImagePreviewDialog');
  private readonly token = inject('$txAuthToken');

  constructor() {
    visibleFields();
  }

  isChatEnabled(): boolean {
    return !!this.card?.isChatEnabled();
  }

  scheduleMeetingEnabled(): boolean {
    return !!this.card?.scheduleMeetingEnabled();
  }

  startChat(): void {
    this.card?.startChat();
  }

  onClickScheduleMeeting(): void {
    this.card?.onClickScheduleMeeting();
  }

  isLoggedInUser(): boolean {
    return this.token.isAuthenticated() && this.token.getPerson()?.id === this.person?.id;
  }

  openProfileImage(): void {
    const image = this.person?.app_picture;
    if (image) void this.pictures.show({ image, url_name: this.txApp.getUrlName() });
  }
}
