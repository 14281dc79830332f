// What any screen may use in its template. It comes with the first screen that is loaded on demand.
import './content/file-icon.pipe';
import './content/trusted-url.pipe';
import './controls/containers.component';
import './controls/input-active-check.directive';
import './controls/search/search.component';
import './controls/sync-button/sync-button.component';
import './dates/app-time.component';
import './dates/date.filters';
import './display/class-generator.directive';
import './images/sized-image.directives';
import './scrolling/flexible-header.directive';
import './scrolling/scroll-bottom.directive';
