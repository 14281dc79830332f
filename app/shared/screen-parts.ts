// What any screen may use in its template. It comes with the first screen that is loaded on demand.
import './buttons/sync-button.component';
import './content/file-icon.pipe';
import './content/trusted-url.pipe';
import './dates/app-time.component';
import './dates/date.filters';
import './dialogs/dialog-close.component';
import './forms/input-active-check.directive';
import './forms/verbatim.directive';
import './frame/layout/containers.component';
import './images/sized-image.directives';
import './records/loadable-container.component';
import './scrolling/flexible-header.directive';
import './scrolling/scroll-bottom.directive';
import './search/nothing-found.component';
import './search/search.component';
import './theme/class-generator.directive';
