// What the agenda's states show: loaded when the first of them is opened.
import '@app/shared/menu/menu';
import './agenda-module/agenda-module.component';
import './calendar-export/calendar-export.component';
import './day-tabs/day-tabs.component';
import './empty-schedule/empty-schedule.component';
import './filter-dialog/filter-applied-banner.component';
import './filter-dialog/filter.service';
import './personal-agenda/personal-agenda.component';
import './session-cards/session-cards.component';
import './session-list/session-list.component';
