/**
 * Stands in records for this server's address. One device may call it "localhost" and another by its
 * number: each answer and each message names it as its reader does.
 */
export const HOME = 'http://home.invalid/';

export const homeOf = (host: string | undefined) => `http://${host}/`;

export const atHome = (text: string, home: string) => text.replaceAll(HOME, home);
