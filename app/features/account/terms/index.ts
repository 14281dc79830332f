import './sidebar-left-tos/sidebar-left-tos.component';
export { TosUserService } from './tos-user.service';
