// What any screen may use by name or in its template: these files register their classes when imported.
import '@app/features/account/terms';
import '@app/shared/icons/icon.element';
import '@app/shared/template-elements';
import '@app/shell/actions/action-runner.service';
import '@app/shell/links/deeplinks.service';
import '@app/shell/links/href.directive';
