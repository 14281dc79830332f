// What the feed's states show: loaded when the first of them is opened.
import './feed-module/feed-module.component';
import './feed-post-view/feed-post-view.component';
import './moderation-warning.service';
