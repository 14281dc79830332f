import type { FastifyInstance } from 'fastify';

const HEADERS = [
  'authorization',
  'accept-language',
  'content-type',
  'x-csrftoken',
  'x-onesignal-user-id',
  'x-tx-app-entry-point',
];

/** Lets a page of another origin, such as a phone build's, use the API, the picture store and all files. */
export function allowOtherOrigins(server: FastifyInstance): void {
  server.addHook('onRequest', async (request, reply) => {
    const { origin } = request.headers;
    if (!origin || !/^\/(api|store|img|files|media)\//.test(request.url)) return undefined;
    reply.headers({
      'access-control-allow-origin': origin,
      'access-control-allow-credentials': 'true',
      vary: 'Origin',
    });
    if (request.method !== 'OPTIONS') return undefined;
    return reply
      .code(204)
      .headers({
        'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
        'access-control-allow-headers': HEADERS.join(', '),
      })
      .send();
  });
}
