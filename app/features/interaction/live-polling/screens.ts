// What the live polls' states show: loaded when the first of them is opened.
import './live-poll/live-poll.component';
import './live-polling-module/live-polling-module.component';
