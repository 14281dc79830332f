/*
 * Starts the whole demo on a free port and lets the real client library join a channel, to prove
 * that the server's frames are ones it understands. A record posted over HTTP must come out at the
 * subscriber.
 */
import type { InboundMessage } from 'ably';
import { BaseRealtime, FetchRequest, WebSocketTransport } from 'ably/modular';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startDemo, type Demo } from './server';

// The client is the browser's build: it looks for the browser's socket when it is imported.
await vi.hoisted(async () => {
  const { WebSocket } = await import('ws');
  Object.assign(globalThis, { WebSocket });
});

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo({ port: 0, quiet: true });
});
afterAll(() => demo.close());

it('speaks to the client library that the page uses', async () => {
  const config = await (await fetch(`${demo.url}/assets/data/appConfig.json`)).json();
  const plugins = { WebSocketTransport, FetchRequest };
  const client = new BaseRealtime({ key: config.ABLY_KEY, plugins, ...config.ABLY_OPTIONS });
  const heard: InboundMessage[] = [];
  // Waits until the channel is attached; a message published earlier would go to nobody, as the
  // server keeps none for latecomers.
  await client.channels.get('demo').subscribe((message) => heard.push(message));

  const body = JSON.stringify({ name: 'module.update', data: { id: 10, name: 'Start' } });
  await fetch(`${demo.url}/_dev/realtime/demo/`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body,
  });
  await expect.poll(() => heard.length).toBe(1);
  expect(heard[0].name).toBe('module.update');
  // The data arrives as text, and with an `app` that the post did not name.
  expect(JSON.parse(heard[0].data)).toMatchObject({ id: 10, name: 'Start', app: 'demo' });
  client.close();
});
