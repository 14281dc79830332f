// What the alerts' state shows: loaded when it is first opened.
import './user-alerts/user-alerts.component';
import './vd-alerts-list/vd-alerts-list.component';
