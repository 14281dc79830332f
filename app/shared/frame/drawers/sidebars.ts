import { Injectable } from '@app/kit';
import { Drawer } from './drawer';

/** The event's menu. On a wide page it stands beside the content: then there is nothing to open. */
@Injectable()
export class SidebarLeftService extends Drawer {}

/** The attendee's own menu. Screens open it when something needs a signed-in attendee. */
@Injectable()
export class SidebarRightService extends Drawer {}
