/**
 * The module types that have a screen. `path` is its part of an address ("/demo/modules/20/agenda"); `folder`
 * holds the `screens.ts` that its state loads, for which the built page asks early. Directlinks have no screen.
 */
const screens = {
  agenda: { path: 'agenda', folder: 'features/agenda/sessions' },
  challenge: { path: 'gamification', folder: 'features/interaction/challenges' },
  companies: { path: 'companies', folder: 'features/directory/companies' },
  document: { path: 'document', folder: 'features/agenda/documents' },
  feed: { path: 'feed', folder: 'features/social/feed' },
  html: { path: 'html', folder: 'shell/html' },
  iframe: { path: 'iframe', folder: 'shell/iframe' },
  infobooth: { path: 'infobooth', folder: 'features/directory/infobooths' },
  livepolling: { path: 'livepolling', folder: 'features/interaction/live-polling' },
  livestream: { path: 'live-stream', folder: 'features/agenda/live-stream' },
  map: { path: 'map', folder: 'features/agenda/maps' },
  people: { path: 'people', folder: 'features/directory/people' },
  portal: { path: 'portal', folder: 'shell/portal' },
  qanda: { path: 'qanda', folder: 'features/interaction/questions' },
  socialmedia: { path: 'socialmedia', folder: 'features/social/social-media' },
  survey: { path: 'survey', folder: 'features/interaction/surveys' },
  widget: { path: 'widget', folder: 'shell/widget' },
} as const;

type TypeWithScreen = keyof typeof screens;
export type ModuleType = TypeWithScreen | 'directlink';

export const moduleScreens: Readonly<Record<TypeWithScreen, { path: string; folder: string }>> =
  screens;

export const hasScreen = (type: ModuleType): boolean => Object.hasOwn(screens, type);

/** The name and the address of the state that shows a type's modules. */
export function moduleState<T extends TypeWithScreen>(type: T) {
  return { name: `app.modules.${type}`, url: `/${screens[type].path}` } as const;
}

/** The module that an address names, where it names its screen too. */
export function moduleAt(pathname: string): { id: string; type: ModuleType } | undefined {
  const [, , , id = '', path] = pathname.split('/');
  const found = Object.entries(screens).find(([, screen]) => screen.path === path);
  return found && /^\d+$/.test(id) ? { id, type: found[0] as ModuleType } : undefined;
}
