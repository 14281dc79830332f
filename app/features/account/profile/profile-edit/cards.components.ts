import { Component } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import '@app/features/account/custom-fields';
import '@app/shared/forms/field.directive';
import '@app/shared/forms/limit.directive';
import about from './about.html';
import contact from './contact.html';
import details from './details.html';
import emailSettings from './email-settings.html';
import generalSettings from './general-settings.html';
import { toPlainText, toRichText } from './plain-text';
import type { ProfileEditComponent } from './profile-edit.component';
import save from './save.html';

const require = { screen: '^txProfileEdit' };

/** A card of the profile: its fields edit the screen's person. */
abstract class ProfileCard {
  protected readonly screen!: ProfileEditComponent;

  get person() {
    return this.screen.person!;
  }
}

@Component({ selector: 'txProfileEditDetails', require, template: details })
export class ProfileEditDetailsComponent extends ProfileCard {}

@Component({ selector: 'txProfileEditAbout', require, template: about })
export class ProfileEditAboutComponent extends ProfileCard {
  private typed = '';
  private about?: string;
  /** The text that was there, with its markup: whoever types the same again has changed nothing. */
  private known = '';

  /** For the field: reads without an argument, writes with one. */
  readonly text = (typed?: string): string => {
    if (typed !== undefined) {
      this.typed = typed;
      const isKnown = typed === toPlainText(this.known);
      this.about = this.person.about = isKnown ? this.known : toRichText(typed);
    } else if (this.about !== this.person.about) {
      this.about = this.person.about;
      this.known = this.about ?? '';
      this.typed = toPlainText(this.known);
    }
    return this.typed;
  };
}

/** The fields that the organisers have added. */
@Component({
  selector: 'txProfileEditCustomFields',
  require,
  template: `
    <tx-custom-fields
      field-type="people"
      object-id="$ctrl.person.id"
      is-edit-component="true"
      typed="::$ctrl.screen.getTypedFields()"
      on-change="$ctrl.screen.onChangedCustomFieldValue(value)"
    >
      <tx-custom-fields-edit></tx-custom-fields-edit>
    </tx-custom-fields>
  `,
})
export class ProfileEditCustomFieldsComponent extends ProfileCard {}

@Component({ selector: 'txProfileEditContact', require, template: contact })
export class ProfileEditContactComponent extends ProfileCard {}

/** Which e-mails the attendee wants. */
@Component({ selector: 'txProfileEditEmailSettings', require, template: emailSettings })
export class ProfileEditEmailSettingsComponent extends ProfileCard {
  /** Older backends do not know this setting. */
  isKnown(): boolean {
    return 'chat_email_enabled' in this.person;
  }
}

@Component({
  selector: 'txProfileEditGeneralSettings',
  require: { ...require, txApp: '^txApp' },
  template: generalSettings,
})
export class ProfileEditGeneralSettingsComponent extends ProfileCard {
  private readonly txApp!: { getApp(): AppRecord | undefined };

  hasEnabledSettings(): boolean {
    return !!this.txApp.getApp()?.can_chat;
  }
}

@Component({ selector: 'txProfileEditSave', require, template: save })
export class ProfileEditSaveComponent extends ProfileCard {
  isDisabled(): boolean {
    return this.screen.isSaving() || this.screen.isImporting() || !this.screen.hasChanges();
  }
}
