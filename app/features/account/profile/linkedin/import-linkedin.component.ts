import { Component, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { failureLine } from '@app/data/requests/request-line';
import { toRichText } from '../profile-edit/plain-text';
import type { ProfileEditComponent } from '../profile-edit/profile-edit.component';
import template from './import-linkedin.component.html';
import style from './import-linkedin.component.css';
import { LinkedInService } from './linkedin.service';

/** Fills the profile with what the attendee has told LinkedIn; it is saved with the rest. */
@Component({
  selector: 'txProfileEditImportLinkedIn',
  require: { screen: '^txProfileEdit', txApp: '^txApp' },
  template,
  style,
})
export class ProfileEditImportLinkedInComponent {
  private readonly screen!: ProfileEditComponent;
  private readonly txApp!: { getApp(): AppRecord | undefined };
  private readonly $translate = inject('$translate');
  private readonly linkedIn = inject(LinkedInService);
  private readonly toasts = inject('$txToast');
  private apiKey?: string;

  $onInit(): void {
    this.apiKey = this.txApp.getApp()?.linkedin_api_key;
    if (this.isImportAvailable()) this.linkedIn.initialise(this.apiKey!);
  }

  isImportAvailable(): boolean {
    return !!this.apiKey && !!CONFIG.LINKEDIN_SDK_URL;
  }

  async importProfileData(): Promise<void> {
    if (this.screen.importing) return;
    this.screen.importing = true;
    try {
      await this.fetchProfileData();
      void this.toasts.success(this.$translate.instant('USER_PROFILE_PROFILE_IMPORTED'));
    } catch (reason) {
      console.error('The profile was not imported.', failureLine(reason));
    }
    this.screen.importing = false;
  }

  private async fetchProfileData(): Promise<void> {
    const { firstName, lastName, summary, positions } = await this.linkedIn.getProfile();
    const position = positions?.values?.find(({ isCurrent }) => isCurrent);
    Object.assign(this.screen.person!, {
      first_name: firstName,
      last_name: lastName,
      job_title: position?.title ?? '',
      company: position?.company.name ?? '',
      about: toRichText(summary ?? ''),
    });
  }
}
