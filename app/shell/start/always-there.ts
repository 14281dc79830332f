// What the frame of an event, its first screen and the services behind them use by name or in templates: these
// files register their classes when imported.
import '@app/features/account/terms';
import '@app/shared/dialogs/dialog.service';
import '@app/shared/dialogs/text-toast.service';
import '@app/shared/icons/icon.element';
import '@app/shared/images/image-cache.directive';
import '@app/shared/languages/align-language.directive';
import '@app/shared/navigation/navigation.service';
import '@app/shared/scrolling/scroll-container.directive';
import '@app/shared/visibility/if-limitations.directive';
import '@app/shell/actions/action-runner.service';
import '@app/shell/links/href.directive';
