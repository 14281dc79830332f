import './portal-info/portal-info.component';
import './portal-module/portal-module.component';
