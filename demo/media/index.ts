import type { FastifyInstance } from 'fastify';
import { drawPicture } from './picture';

/** Pictures, files and pages that the seeded records point to. */
export function serveMedia(server: FastifyInstance): void {
  server.get('/img/:name.png', async (request, reply) => {
    const { name } = request.params as { name: string };
    const { d } = request.query as { d?: string };
    reply.type('image/png').header('cache-control', 'public, max-age=86400');
    return drawPicture(name, d);
  });
}
