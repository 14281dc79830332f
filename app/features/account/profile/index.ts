export { OwnPersonService } from './own-person.service';
export { ProfileService } from './profile.service';
export { ownRecords } from './own-records';
