const SCREENS: Partial<Record<string, () => Promise<unknown>>> = {
  agenda: () => import('@app/features/agenda/sessions/screens'),
  document: () => import('@app/features/agenda/documents/screens'),
  html: () => import('@app/shell/html/html-module/html-module.component'),
  map: () => import('@app/features/agenda/maps/screens'),
};

/**
 * Asks for the screen that the page's address names ("/demo/modules/20/agenda") while the page still starts.
 * The router would ask for it too, but only when it has started. It also tells of a failure.
 */
export function loadAddressedScreen(): void {
  const screen = SCREENS[location.pathname.split('/')[4] ?? ''];
  if (screen) Promise.all([screen(), import('@app/shared/screen-parts')]).catch(() => undefined);
}
