// What the states of meetings show: loaded when the first of them is opened.
import './meetings.component';
import './meetings-accepted.service';
import './manage/meetings-manage.component';
import './detail/meetings-detail.component';
import './schedule/meetings-schedule.component';
import './schedule/schedule-people.component';
import './schedule/schedule-date.component';
import './schedule/schedule-location.component';
import './schedule/schedule-message.component';
import './schedule/schedule-summary.component';
