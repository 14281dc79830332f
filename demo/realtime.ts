import type { IncomingHttpHeaders, Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';
import { atHome } from './home';
import { isOwn } from './own-machine';

/** The few actions of the realtime client's protocol that the page needs. */
const Action = {
  heartbeat: 0,
  connected: 4,
  close: 7,
  closed: 8,
  attach: 10,
  attached: 11,
  detach: 12,
  detached: 13,
  message: 15,
} as const;

interface Frame {
  action: number;
  channel?: string;
  id?: string;
}

interface Client {
  /** The channels that the client has joined. */
  channels: Set<string>;
  /** Of its first request: how it calls this server. */
  headers: IncomingHttpHeaders;
}

/** Grants a client that joined a channel the right to hear its messages. */
const MAY_SUBSCRIBE = 262144;
/** Clients take a connection for dead after 15 s (maxIdleInterval) of silence. */
const HEARTBEAT = 10_000;

/** The realtime service: one channel an event, heard by everybody who joined it. */
export class Realtime {
  private readonly sockets = new WebSocketServer({ noServer: true });
  private readonly clients = new Map<WebSocket, Client>();
  private readonly heartbeat = setInterval(() => this.beat(), HEARTBEAT);
  private connections = 0;
  private messages = 0;

  constructor(server: Server) {
    this.sockets.on('connection', (socket, request) => this.connect(socket, request.headers));
    server.on('upgrade', (request, socket, head) => {
      if (!isOwn(request.headers)) return void socket.destroy();
      this.sockets.handleUpgrade(request, socket, head, (client) =>
        this.sockets.emit('connection', client, request),
      );
    });
  }

  /** Sends a record as text: clients parse `data` themselves. */
  publish(channel: string, name: string, record: object): void {
    const frame = {
      action: Action.message,
      channel,
      id: `m${++this.messages}:0`,
      timestamp: Date.now(),
      messages: [{ name, data: JSON.stringify(record) }],
    };
    const text = JSON.stringify(frame);
    for (const [socket, { channels, headers }] of this.clients) {
      if (channels.has(channel)) socket.send(atHome(text, headers));
    }
  }

  close(): void {
    clearInterval(this.heartbeat);
    for (const socket of this.clients.keys()) socket.terminate();
    this.sockets.close();
  }

  private connect(socket: WebSocket, headers: IncomingHttpHeaders): void {
    const number = ++this.connections;
    const channels = new Set<string>();
    this.clients.set(socket, { channels, headers });
    socket.on('close', () => this.clients.delete(socket));
    socket.on('error', () => socket.terminate());
    socket.on('message', (data) => answer(socket, channels, String(data)));
    send(socket, {
      action: Action.connected,
      connectionId: `c${number}`,
      connectionDetails: {
        connectionKey: `k${number}`,
        maxMessageSize: 65536,
        connectionStateTtl: 120_000,
        maxIdleInterval: 15_000,
      },
    });
  }

  private beat(): void {
    for (const socket of this.clients.keys()) send(socket, { action: Action.heartbeat });
  }
}

function answer(socket: WebSocket, channels: Set<string>, text: string): void {
  const { action, channel = '', id } = read(text);
  if (action === Action.attach) {
    channels.add(channel);
    const flags = MAY_SUBSCRIBE;
    send(socket, { action: Action.attached, channel, channelSerial: 's1', flags });
  } else if (action === Action.detach) {
    channels.delete(channel);
    send(socket, { action: Action.detached, channel });
  } else if (action === Action.heartbeat) {
    send(socket, { action, id });
  } else if (action === Action.close) {
    send(socket, { action: Action.closed });
    socket.close();
  }
}

function read(text: string): Frame {
  try {
    return (JSON.parse(text) as Frame | null) ?? { action: -1 };
  } catch {
    return { action: -1 };
  }
}

function send(socket: WebSocket, frame: object): void {
  socket.send(JSON.stringify(frame));
}
