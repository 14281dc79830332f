/*
 * Registers the routes for pictures, sample files, video, outside pages and the upload store. Most
 * answers are drawn or read on request by the modules beside this one, while the store and the
 * sign-on links go through the shared `world`. The live video list is computed from the clock
 * alone, so no broadcast has to be started or stopped.
 */
import type { FastifyInstance } from 'fastify';
import { readFile } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { notFound } from '../refusal';
import type { World } from '../world';
import { helloPage, mapPage, signOnPage } from './pages';
import { drawPicture } from './picture';
import { sampleFile } from './sample-files';

/**
 * Also the list of endings that `/media/` serves: another one is answered with not found.
 */
const CLIP: Record<string, string> = {
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.m4s': 'video/iso.segment',
  '.mp4': 'video/mp4',
};

/** What the seeded records point to, and the store for uploaded pictures. */
export function serveMedia(server: FastifyInstance, world: World): void {
  server.get('/img/:name.png', async (request, reply) => {
    const { name } = request.params as { name: string };
    const { d, icon } = request.query as { d?: string; icon?: string };
    // The drawing depends on nothing but the address, so a browser may keep it for a day (86400
    // seconds).
    reply.type('image/png').header('cache-control', 'public, max-age=86400');
    return drawPicture(name, d, icon);
  });

  server.get('/files/:name', async (request, reply) => {
    const { body, headers } = await sampleFile((request.params as { name: string }).name);
    // Fonts among them, which each start needs.
    return reply.headers({ ...headers, 'cache-control': 'public, max-age=86400' }).send(body);
  });

  server.get('/media/live.m3u8', async (_request, reply) => {
    // The list moves on every 12 seconds, so a stored copy would soon be stale.
    reply.type(CLIP['.m3u8']).header('cache-control', 'no-store');
    return liveList();
  });
  server.get('/media/:name', async (request, reply) => {
    const { name } = request.params as { name: string };
    const type = CLIP[extname(name)];
    if (!type) throw notFound();
    reply.type(type);
    // `basename` drops folders from the name, so the file is looked up directly in `samples`.
    return readFile(fileURLToPath(new URL(`samples/${basename(name)}`, import.meta.url)));
  });

  server.get('/pages/*', async (request, reply) => {
    const { '*': path } = request.params as { '*': string };
    const { app = 'members' } = request.query as { app?: string };
    reply.type('text/html; charset=utf-8');
    if (path === 'hello.html') return helloPage;
    if (path.startsWith('map/')) return mapPage;
    if (path !== 'sign-on.html') throw notFound();
    // Called once for each button, because following a link uses up its token.
    const token = () => world.identity.link('sign-on', world.identity.byName('ann')!);
    return signOnPage(app, token(), token());
  });

  server.post('/store/', async (request, reply) => {
    await world.uploads.receive(request.headers['content-type'] ?? '', request.body as Buffer);
    return reply.code(204).send();
  });
  server.get('/store/*', async (request, reply) => {
    const { type, bytes } = world.uploads.get((request.params as { '*': string })['*']);
    // Uploads come from attendees: a browser must not run one as a page.
    reply.headers({ 'content-security-policy': 'sandbox', 'x-content-type-options': 'nosniff' });
    return reply.type(type || 'application/octet-stream').send(bytes);
  });
}

/** How long the clip is, in seconds, and how many rounds of it a list names. */
const ROUND = 12;
/**
 * Five rounds of 12 seconds: a list covers one minute.
 */
const ROUNDS = 5;

/** The clip as a broadcast without an end: it goes round. */
function liveList(): string {
  // At second 1200 the list starts with round 100, at 1212 with round 101, for every viewer alike.
  // Each entry is the same file, whose timestamps start over, hence a discontinuity before each.
  // Both sequence numbers therefore grow together, and without an end tag players keep asking for
  // more.
  const first = Math.floor(Date.now() / 1000 / ROUND);
  const round = `#EXT-X-DISCONTINUITY\n#EXTINF:${ROUND},\ndemo-0.m4s`;
  return `#EXTM3U
#EXT-X-VERSION:7
#EXT-X-TARGETDURATION:${ROUND}
#EXT-X-MEDIA-SEQUENCE:${first}
#EXT-X-DISCONTINUITY-SEQUENCE:${first}
#EXT-X-MAP:URI="demo-start.mp4"
${Array<string>(ROUNDS).fill(round).join('\n')}
`;
}
