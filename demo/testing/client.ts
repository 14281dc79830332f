import { WebSocket } from 'ws';
import type { Fields } from '../live-event';
import { startDemo } from '../server';

export interface Reply {
  status: number;
  headers: Headers;
  // Tests look into answers of every shape.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

export interface Heard {
  name: string;
  data: Fields;
}

/** A demo of its own, and the ways in which a page talks to it. */
export async function demoClient() {
  const demo = await startDemo({ port: 0, quiet: true });

  /** "GET apps/demo/sessions/" asks the API, "POST /_dev/reset/" the server itself. */
  async function call(request: string, body?: unknown, token?: string): Promise<Reply> {
    const [method, path] = request.split(' ');
    const headers = new Headers(token ? { authorization: `Token ${token}` } : {});
    if (body !== undefined) headers.set('content-type', 'application/json');
    const url = demo.url + (path.startsWith('/') ? path : `/api/${path}`);
    const answer = await fetch(url, { method, headers, body: JSON.stringify(body) });
    const text = await answer.text();
    const isJson = answer.headers.get('content-type')?.includes('json');
    return {
      status: answer.status,
      headers: answer.headers,
      body: isJson ? JSON.parse(text) : text,
    };
  }

  async function signIn(name: string, event = 'demo'): Promise<string> {
    const login = { email: `${name}@example.com`, password: 'demo1234' };
    return (await call(`POST apps/${event}/login/`, login)).body.token;
  }

  return { ...demo, call, signIn, listen: (event = 'demo') => listen(demo.url, event) };
}

/** Follows an event's channel. The function it gives tells what came since the last call. */
async function listen(url: string, channel: string): Promise<() => Promise<Heard[]>> {
  const socket = new WebSocket(url.replace('http', 'ws'));
  let heard: Heard[] = [];
  const waiting = new Map<number, () => void>();
  socket.on('message', (data) => {
    const frame = JSON.parse(String(data));
    waiting.get(frame.action)?.();
    for (const { name, data } of frame.messages ?? []) heard.push({ name, data: JSON.parse(data) });
  });
  const reply = (action: number, frame?: object) =>
    new Promise<void>((resolve) => {
      waiting.set(action, resolve);
      if (frame) socket.send(JSON.stringify(frame));
    });

  await reply(4);
  await reply(11, { action: 10, channel });
  return async () => {
    // The server answers a ping after all that it sent before.
    await reply(0, { action: 0, id: 'ping' });
    const news = heard;
    heard = [];
    return news;
  };
}
