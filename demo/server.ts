import compress from '@fastify/compress';
import fastify, { type FastifyRequest } from 'fastify';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { readSettings, SETTINGS } from '../tools/settings';
import { refuse, serveApi } from './api';
import { serveControls } from './controls';
import { serveMedia } from './media';
import { allowOtherOrigins } from './other-origins';
import { PageFiles } from './page/page-files';
import { Realtime } from './realtime';
import { notFound } from './refusal';
import { Traffic } from './traffic';
import { World } from './world';

const PAGE = fileURLToPath(new URL('../dist/browser', import.meta.url));
const LARGEST_UPLOAD = 50_000_000;

export interface DemoOptions {
  /** 0: any free one. */
  port?: number;
  /** Where it can be reached from: "0.0.0.0" lets other devices in. */
  host?: string;
  /** Prints nothing. */
  quiet?: boolean;
  /** The folder of the built page. */
  page?: string;
}

export interface Demo {
  /** "http://localhost:9000", without a slash at its end. */
  url: string;
  close(): Promise<void>;
}

/** Serves the built page, the API, the realtime service and the controls from one address. */
export async function startDemo(options: DemoOptions = {}): Promise<Demo> {
  const { port = 9000, host = 'localhost', quiet = false, page = PAGE } = options;
  const server = fastify({ bodyLimit: LARGEST_UPLOAD, forceCloseConnections: true });
  const realtime = new Realtime(server.server);
  const world = new World(
    (channel, name, record) => realtime.publish(channel, name, record),
    (text) => quiet || console.log(text),
  );
  const traffic = new Traffic(server);
  allowOtherOrigins(server);
  server.setErrorHandler((error: Error, _request, reply) => refuse(error, reply));
  server.setNotFoundHandler((_request, reply) => refuse(notFound(), reply));

  await server.register(compress);
  serveApi(server, world);
  serveMedia(server, world);
  await server.register(async (part) => serveControls(part, world, traffic), { prefix: '/_dev' });

  const files = new PageFiles(page);
  const own = readSettings(fileURLToPath(new URL(`../${SETTINGS}`, import.meta.url)));
  server.get(`/${SETTINGS}`, async (request) => ({ ...appConfig(request), ...own }));
  server.get('/*', (request, reply) => files.answer(request, reply));

  await server.listen({ port, host });
  const address = server.server.address() as AddressInfo;
  return {
    url: `http://localhost:${address.port}`,
    close: async () => {
      realtime.close();
      await server.close();
    },
  };
}

/** Leads the page here, under the name by which it was asked for; what the deployment's own file says, wins. */
function appConfig({ host, hostname, port }: FastifyRequest): object {
  return {
    API_URL: `http://${host}/api/`,
    ABLY_KEY: 'demo.key:secret',
    ABLY_OPTIONS: {
      endpoint: hostname,
      port,
      tls: false,
      fallbackHosts: [],
      // When the demo is away, the client must not look for the internet.
      disableConnectivityCheck: true,
      wsConnectivityCheckUrl: `ws://${host}/`,
    },
    TWITTER_WIDGETS_URL: '',
  };
}
