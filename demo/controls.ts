/*
 * Registers the routes that steer a running demo, behind a hook that answers "not found" to
 * callers from elsewhere. The handlers work on two shared objects: `traffic`, with its faults and
 * log, and `world`, with events and identity. Realtime orders go on to `announce`, which looks up
 * the record type and then tells, stores or removes.
 */
import type { FastifyInstance } from 'fastify';
import { catalogue, type RecordKey } from './catalogue';
import { storedForm, whole } from './forms';
import type { TokenState } from './identity';
import type { Change, Fields, LiveEvent } from './live-event';
import { isOwn } from './own-machine';
import { notFound } from './refusal';
import type { Fault, Traffic } from './traffic';
import type { World } from './world';

interface RealtimeOrder {
  /** Such as "session.update". */
  name: string;
  data: Fields;
  /** Whether the record changes too. */
  store?: boolean;
}

/** What tests and developers steer the demo with. Answered to this machine only, and to no other site's page. */
export function serveControls(server: FastifyInstance, world: World, traffic: Traffic): void {
  server.addHook('onRequest', async (request) => {
    // Loopback comes as 127.x, as the same mapped into IPv6 (`::ffff:127.x`), or as `::1`.
    const isHere = /^(::ffff:)?127\.|^::1$/.test(request.ip);
    if (!isHere || !isOwn(request.headers)) throw notFound();
  });

  server.post('/realtime/:app/', async (request) => {
    const { app } = request.params as { app: string };
    announce(world.event(app), request.body as RealtimeOrder);
    return {};
  });

  server.post('/fault/', async (request) => {
    traffic.faults.push(request.body as Fault);
    return {};
  });
  server.delete('/fault/', async () => {
    // This puts a new array in place, so readers must go through `traffic.faults` each time and
    // not hold on to the old one.
    traffic.faults = [];
    return {};
  });

  server.get('/log/', async () => traffic.log);
  server.delete('/log/', async () => {
    traffic.log = [];
    return {};
  });

  server.post('/token/', async (request) => {
    const { user, state } = request.body as { user: string; state: TokenState };
    world.identity.setState(user, state);
    return {};
  });

  server.get('/mails/', async () => world.identity.mails);

  server.post('/reset/', async () => {
    world.reset();
    return {};
  });
}

/** Publishes one message and, unless told otherwise, makes true what it says. */
function announce(event: LiveEvent, { name, data, store = true }: RealtimeOrder): void {
  // "session.update" gives the prefix "session" and the change "update".
  const [prefix, change] = name.split('.') as [string, Change];
  const type = (Object.keys(catalogue) as RecordKey[]).find(
    (each) => catalogue[each].realtime === prefix,
  );
  const fields = storedForm(type ? event.named(type, data) : data);
  if (store && prefix === 'app') return void event.changeApp(data);
  // An unknown prefix is passed on as a message only, since there is no record type to store it
  // under.
  if (!store || !type) return event.tell(name, fields);

  const id = fields[catalogue[type].id];
  const record = event.find(type, id);
  // Deleting an id that does not exist does nothing and publishes nothing.
  if (change === 'delete') return record && event.remove(type, record);
  // An update for an unknown id inserts a record too, completed by `whole`.
  const kept = record ?? event.insert(type, whole(type, fields), id);
  event.publish(type, change, Object.assign(kept, fields));
}
