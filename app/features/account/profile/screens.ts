export * from './profile-edit/profile-edit.component';
export * from './profile-edit/cards.components';
export * from './linkedin/import-linkedin.component';
export * from './personal-data/personal-data.component';
export * from './picture/edit-image.component';
export * from './picture/edit-profile-image.component';
export * from './social-media/social-media.component';
