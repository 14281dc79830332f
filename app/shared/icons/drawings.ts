import accountCircle from '@material-design-icons/svg/filled/account_circle.svg';
import apps from '@material-design-icons/svg/filled/apps.svg';
import chat from '@material-design-icons/svg/filled/chat.svg';
import eventNote from '@material-design-icons/svg/filled/event_note.svg';
import exitToApp from '@material-design-icons/svg/filled/exit_to_app.svg';
import forum from '@material-design-icons/svg/filled/forum.svg';
import permContactCalendar from '@material-design-icons/svg/filled/perm_contact_calendar.svg';
import globe from '@material-design-icons/svg/filled/public.svg';
import add from '@material-design-icons/svg/filled/add.svg';
import arrowBack from '@material-design-icons/svg/filled/arrow_back.svg';
import arrowForward from '@material-design-icons/svg/filled/arrow_forward.svg';
import cameraAlt from '@material-design-icons/svg/filled/camera_alt.svg';
import check from '@material-design-icons/svg/filled/check.svg';
import chevronLeft from '@material-design-icons/svg/filled/chevron_left.svg';
import chevronRight from '@material-design-icons/svg/filled/chevron_right.svg';
import cloudOff from '@material-design-icons/svg/filled/cloud_off.svg';
import close from '@material-design-icons/svg/filled/close.svg';
import deleteIcon from '@material-design-icons/svg/filled/delete.svg';
import edit from '@material-design-icons/svg/filled/edit.svg';
import errorOutline from '@material-design-icons/svg/filled/error_outline.svg';
import event from '@material-design-icons/svg/filled/event.svg';
import expandLess from '@material-design-icons/svg/filled/expand_less.svg';
import expandMore from '@material-design-icons/svg/filled/expand_more.svg';
import fileDownload from '@material-design-icons/svg/filled/file_download.svg';
import home from '@material-design-icons/svg/filled/home.svg';
import info from '@material-design-icons/svg/filled/info.svg';
import language from '@material-design-icons/svg/filled/language.svg';
import locationOn from '@material-design-icons/svg/filled/location_on.svg';
import lock from '@material-design-icons/svg/filled/lock.svg';
import login from '@material-design-icons/svg/filled/login.svg';
import logout from '@material-design-icons/svg/filled/logout.svg';
import menu from '@material-design-icons/svg/filled/menu.svg';
import moreVert from '@material-design-icons/svg/filled/more_vert.svg';
import person from '@material-design-icons/svg/filled/person.svg';
import photoLibrary from '@material-design-icons/svg/filled/photo_library.svg';
import refresh from '@material-design-icons/svg/filled/refresh.svg';
import schedule from '@material-design-icons/svg/filled/schedule.svg';
import search from '@material-design-icons/svg/filled/search.svg';
import send from '@material-design-icons/svg/filled/send.svg';
import settings from '@material-design-icons/svg/filled/settings.svg';
import star from '@material-design-icons/svg/filled/star.svg';
import starBorder from '@material-design-icons/svg/filled/star_border.svg';
import supervisorAccount from '@material-design-icons/svg/filled/supervisor_account.svg';
import notifications from '@material-design-icons/svg/filled/notifications.svg';
import eventAdd from '@mdi/svg/svg/calendar-plus.svg';
import googleplus from '@mdi/svg/svg/google-plus.svg';

/** The icons that are in the page from the start. */
export const drawings: Record<string, string | undefined> = {
  account_circle: accountCircle,
  apps,
  chat,
  event_note: eventNote,
  exit_to_app: exitToApp,
  forum,
  perm_contact_calendar: permContactCalendar,
  public: globe,
  add,
  arrow_back: arrowBack,
  arrow_forward: arrowForward,
  camera_alt: cameraAlt,
  check,
  chevron_left: chevronLeft,
  chevron_right: chevronRight,
  close,
  cloud_off: cloudOff,
  delete: deleteIcon,
  edit,
  error_outline: errorOutline,
  event,
  expand_less: expandLess,
  expand_more: expandMore,
  file_download: fileDownload,
  home,
  info,
  language,
  location_on: locationOn,
  lock,
  login,
  logout,
  menu,
  more_vert: moreVert,
  person,
  photo_library: photoLibrary,
  refresh,
  schedule,
  search,
  send,
  settings,
  star,
  star_border: starBorder,
  supervisor_account: supervisorAccount,
  notifications,
  googleplus,
  tx_event_add: eventAdd,
  tx_web: language,
};
