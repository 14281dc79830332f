// What other features use of people.
export * from './if-people-field-visible.directive';
export * from './people-list/people-list.component';
export * from './people-search';
export * from './visible-fields';
export * from './person-head/person-head.component';
export * from './people-api.service';
