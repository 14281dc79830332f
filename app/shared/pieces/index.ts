/**
 * Small parts that no screen of this page uses yet, for those who build one that does. None of them is in
 * the page until somebody imports its file.
 */
export * from './assets';
export * from './badge.component';
export * from './chip-style.directive';
export * from './collapsible-sidenav/collapsible-sidenav.component';
export * from './compare-to.directive';
export * from './currencies';
export * from './layout.components';
export * from './loading-helper';
export * from './number-mask.pipe';
export * from './person-picture.component';
export * from './timezone-picker.component';
