import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { setTimeout as sleep } from 'node:timers/promises';
import { badRequest } from './refusal';

/** Enough for a test or for a look at what the page did. */
const KEPT = 5000;
const KEPT_BODY = 100_000;

/** What a request looked like when it arrived. */
export interface Entry {
  time: string;
  method: string;
  path: string;
  query: string;
  headers: FastifyRequest['headers'];
  body: string;
}

/** Something that goes wrong on purpose. Every part may be missing. */
export interface Fault {
  method?: string;
  /** Below the API, or from the root when it starts with "/". "apps/demo/*" means all below it. */
  path?: string;
  /** Only for requests with this `x-device` header. */
  device?: string;
  status?: number;
  body?: unknown;
  /** Milliseconds. */
  delay?: number;
  /** Cuts the connection. */
  drop?: boolean;
  /** Never answers. */
  hang?: boolean;
  /** Keys to leave out of the answer. */
  omit?: string[];
  /** How often it happens; without it until the faults are removed. */
  times?: number;
}

/** Watches and disturbs what goes between page and server. */
export class Traffic {
  log: Entry[] = [];
  faults: Fault[] = [];
  private readonly entries = new WeakMap<FastifyRequest, Entry>();
  private readonly omitted = new WeakMap<FastifyRequest, string[]>();

  constructor(server: FastifyInstance) {
    this.readBodies(server);
    server.addHook('onRequest', async (request) => this.note(request));
    server.addHook('preHandler', (request, reply) => this.disturb(request, reply));
    server.addHook('preSerialization', async (request, _reply, answer) => {
      const keys = this.omitted.get(request);
      return keys && answer ? without(answer as object, keys) : answer;
    });
  }

  /** Forms and files stay bytes; a JSON request may come without a body. */
  private readBodies(server: FastifyInstance): void {
    server.removeAllContentTypeParsers();
    server.addContentTypeParser(
      '*',
      { parseAs: 'buffer' },
      async (request: FastifyRequest, body: Buffer) => {
        const text = body.toString();
        const entry = this.entries.get(request);
        if (entry) entry.body = text.slice(0, KEPT_BODY);
        const isJson = request.headers['content-type']?.startsWith('application/json');
        return isJson ? readJson(text) : body;
      },
    );
  }

  private note(request: FastifyRequest): void {
    const [path, query = ''] = request.url.split('?');
    if (path.startsWith('/_dev/')) return;
    const { method, headers } = request;
    const entry = { time: new Date().toISOString(), method, path, query, headers, body: '' };
    this.entries.set(request, entry);
    this.log.push(entry);
    if (this.log.length > KEPT) this.log.shift();
  }

  private async disturb(request: FastifyRequest, reply: FastifyReply): Promise<unknown> {
    const fault = this.faults.find((each) => concerns(each, request));
    if (!fault) return undefined;
    if (fault.times && --fault.times === 0) this.faults.splice(this.faults.indexOf(fault), 1);
    if (fault.delay) await sleep(fault.delay);
    // Not the request: one whose body has been read leaves its connection open.
    if (fault.drop) request.raw.socket.destroy();
    if (fault.drop || fault.hang) return reply.hijack();
    if (fault.omit) this.omitted.set(request, fault.omit);
    return fault.status ? reply.code(fault.status).send(fault.body ?? {}) : undefined;
  }
}

function concerns({ device, method, path = '/api/*' }: Fault, request: FastifyRequest): boolean {
  if (device && device !== request.headers['x-device']) return false;
  const [asked] = request.url.split('?');
  const whole = path.startsWith('/') ? path : `/api/${path}`;
  const isPath = whole.endsWith('*') ? asked.startsWith(whole.slice(0, -1)) : asked === whole;
  return isPath && (!method || method === request.method) && !asked.startsWith('/_dev/');
}

function without(answer: object, keys: string[]): unknown {
  if (Array.isArray(answer)) return answer.map((record: object) => without(record, keys));
  return Object.fromEntries(Object.entries(answer).filter(([key]) => !keys.includes(key)));
}

function readJson(text: string): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    throw badRequest('The body is no valid JSON.');
  }
}
