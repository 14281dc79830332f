// What the state of another site's page shows: loaded when it is opened.
import './iframe-module/iframe-module.component';
