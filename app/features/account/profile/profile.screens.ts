export * from './profile-edit/profile-edit.component';
export * from './profile-edit/cards.components';
export * from './linkedin/import-linkedin.component';
export * from './personal-data/personal-data.component';
export * from './social-media/social-media.component';
