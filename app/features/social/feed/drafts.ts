import { inject } from '@app/kit';

/** Gives what was typed and not sent: it is there again for who comes back to the screen. */
export function drafts(): <T extends object>(name: string, fresh: T) => T {
  const place = inject('$txNavigation').getData() ?? {};
  return <T>(name: string, fresh: T) => (place[name] ??= fresh) as T;
}
