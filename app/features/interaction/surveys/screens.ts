// What the surveys' states show: loaded when the first of them is opened.
import './survey/poll-complete.component';
import './survey/poll-group.component';
import './surveys-module/my-surveys.component';
import './surveys-module/surveys-module.component';
