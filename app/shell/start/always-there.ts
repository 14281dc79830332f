// What any screen may use by name or in its template: these files register their classes when imported.
import '@app/features/account/terms';
import '@app/shared/dates/app-time.component';
import '@app/shared/dates/date.filters';
import '@app/shared/dialogs/dialog.service';
import '@app/shared/dialogs/text-toast.service';
import '@app/shared/display/class-generator.directive';
import '@app/shared/display/if-limitations.directive';
import '@app/shared/icons/icon.element';
import '@app/shared/navigation/navigation.service';
import '@app/shared/template-elements';
import '@app/shell/actions/action-runner.service';
import '@app/shell/links/deeplinks.service';
import '@app/shell/links/href.directive';
