// The frame of an event's screens: what the shell's template places.
import './layout/app-layout.component';
import './navbar/navbar.component';
import './notifications-banner/notifications-banner.component';
import './sidebar-left/sidebar-left.component';
import './sidebar-right/sidebar-right.component';
