import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import type { Account } from './event-data';
import type { Fields } from './live-event';
import { atHome } from './home';
import { Refusal, unauthorized } from './refusal';
import { eventRules, openRules, outsideRules } from './requests';
import { Answer, type Ask, type Call, type Rules } from './rules';
import type { World } from './world';

/** Opened by the browser itself, which sends no headers: their address carries a token. */
const DOWNLOAD = /\/(download|ical|download-personal-agenda)\/$/;

/** Answers every request below /api/. */
export function serveApi(server: FastifyInstance, world: World): void {
  const add = <T>(rules: Rules<T>, read: (request: FastifyRequest) => T) => {
    for (const [name, rule] of Object.entries(rules)) {
      const [method, path] = name.split(' ');
      const handler = async (request: FastifyRequest, reply: FastifyReply) =>
        send(reply, await rule(read(request)), request);
      server.route({ method, url: `/api/${path}`, handler });
    }
  };
  add(outsideRules, (request) => readCall(request, world));
  add(openRules, (request) => readAsk(request, world));
  add(eventRules, (request) => admit(readAsk(request, world), request));
}

function readCall(request: FastifyRequest, world: World): Call {
  const isFields = typeof request.body === 'object' && request.body !== null;
  return {
    world,
    user: whoAsks(request, world),
    params: request.params as Call['params'],
    query: request.query as Call['query'],
    body: (isFields ? request.body : {}) as Fields,
    url: request.url,
    home: `http://${request.host}/`,
  };
}

function readAsk(request: FastifyRequest, world: World): Ask {
  const call = readCall(request, world);
  const language = request.headers['accept-language'] ?? '';
  return { ...call, event: world.event(call.params.app), me: undefined, language };
}

function whoAsks(request: FastifyRequest, { identity }: World): Account | undefined {
  const token = /^Token (.+)$/.exec(request.headers.authorization ?? '')?.[1];
  if (token) return identity.owner(token);
  const { token: download } = request.query as Call['query'];
  const isDownload = DOWNLOAD.test(request.url.split('?')[0]);
  return isDownload && download ? identity.downloader(download) : undefined;
}

/** Lets attendees in: only public events have visitors, and a worn-out token is never ignored. */
function admit(ask: Ask, request: FastifyRequest): Ask {
  const { world, event, user } = ask;
  const mustSignIn = event.app.privacy !== 'public' || request.headers.authorization;
  if (!user && mustSignIn) throw unauthorized();
  return { ...ask, me: user && world.personOf(user, event) };
}

function send(reply: FastifyReply, value: unknown, request: FastifyRequest): FastifyReply {
  if (value === undefined) return reply.code(204).send();
  const { headers, body } = value instanceof Answer ? value : new Answer(value, {});
  // Files come with a type of their own.
  if (!headers['content-type']) {
    reply.type('application/json; charset=utf-8');
    reply.serializer((answer: unknown) => atHome(JSON.stringify(answer), request.headers));
  }
  reply.headers(headers);
  return reply.send(Array.isArray(body) ? choose(body, request.query as Call['query']) : body);
}

/** Every list can leave out what is not active, and can be cut down to some fields. */
function choose(records: Fields[], { is_active, fields }: Call['query']): Fields[] {
  const active = is_active?.toLowerCase() === 'true';
  const shown = active ? records.filter((record) => record.is_active !== false) : records;
  if (!fields) return shown;
  const names = fields.split(',');
  return shown.map((record) => Object.fromEntries(names.map((name) => [name, record[name]])));
}

/** Answers what a rule refuses, and tells developers of what went wrong by itself. */
export function refuse(error: Error & { statusCode?: number }, reply: FastifyReply): FastifyReply {
  if (error instanceof Refusal) return reply.code(error.status).send(error.body);
  const status = error.statusCode ?? 500;
  if (status >= 500) console.error(error);
  return reply.code(status).send({ detail: error.message });
}
