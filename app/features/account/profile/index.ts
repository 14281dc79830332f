export { OwnPersonService } from './own-person.service';
export { ProfileService } from './profile.service';
