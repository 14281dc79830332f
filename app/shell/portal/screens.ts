// What the portal's states show: loaded when the first of them is opened.
import './portal-info/portal-info.component';
import './portal-module/portal-module.component';
