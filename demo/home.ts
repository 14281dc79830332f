/** How records name this server. */
export const HOME = 'http://localhost:9000/';
const ANY_NAME = /http:\/\/(localhost|127\.0\.0\.1):9000\//g;

/**
 * Names this server as the reader does: one device calls it "localhost", another by its number. The
 * other name in records stands for foreign sites and has to stay another one.
 */
export function atHome(text: string, host = ''): string {
  const other = host.replace(/^[^:]+/, host.startsWith('localhost') ? '127.0.0.1' : 'localhost');
  return text.replace(ANY_NAME, (address) => `http://${address === HOME ? host : other}/`);
}
