// What the streams' states show: loaded when the first of them is opened.
import './list/live-stream-module-list.component';
import './stream-page/live-stream.component';
