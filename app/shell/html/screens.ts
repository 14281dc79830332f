// What the state of a written page shows: loaded when it is opened.
import './html-module/html-module.component';
