import { catalogue, type RecordKey, type RecordTypes } from '../catalogue';
import { answerForm } from '../forms';
import type { Fields, LiveEvent } from '../live-event';
import * as records from '../records';
import { notFound } from '../refusal';
import type { Ask, Rules } from '../rules';

const samples: { [T in RecordKey]: () => RecordTypes[T] } = records;

/** A whole record of the type, to fill in what a request leaves out. */
export function sample<T extends RecordKey>(type: T): RecordTypes[T] {
  return { ...samples[type](), author: undefined };
}

/** Reading and writing of every record type: what other rules answer themselves is taken out of here. */
export const generalRules: Rules = Object.fromEntries(
  Object.keys(catalogue).flatMap((type) => Object.entries(rulesFor(type as RecordKey))),
);

function rulesFor<T extends RecordKey>(type: T): Rules {
  const { path, single, settingsOf } = catalogue[type];
  const at = `apps/:app/${path}/`;
  if (single) return oneRecord(type, at, ({ event }) => event.all(type)[0]);
  if (settingsOf) return oneRecord(type, at, ({ event, params }) => settings(event, type, params));
  return {
    [`GET ${at}`]: ({ event, params: { app, ...fields } }) =>
      event.where(type, fields).map((record) => answerForm(event, type, record)),
    [`POST ${at}`]: ({ event, params, body }) => {
      const whole = sample(type);
      const fields = { ...whole, ...known(whole, body), ...inPath(whole, params) };
      return answerForm(event, type, event.add(type, fields));
    },
    ...oneRecord(type, `${at}:id/`, ({ event, params }) => event.get(type, params.id)),
    [`DELETE ${at}:id/`]: ({ event, params }) => event.remove(type, event.get(type, params.id)),
  };
}

function oneRecord<T extends RecordKey>(
  type: T,
  path: string,
  find: (ask: Ask) => RecordTypes[T] | undefined,
): Rules {
  const found = (ask: Ask) => {
    const record = find(ask);
    if (!record) throw notFound();
    return record;
  };
  return {
    [`GET ${path}`]: (ask) => answerForm(ask.event, type, found(ask)),
    [`PATCH ${path}`]: (ask) => {
      const record = found(ask);
      return answerForm(ask.event, type, ask.event.change(type, record, known(record, ask.body)));
    },
  };
}

/** The settings of the module that the path names. Some types carry the module's id as their own. */
export function settings<T extends RecordKey>(
  event: LiveEvent,
  type: T,
  params: Record<string, string>,
): RecordTypes[T] | undefined {
  const module = params.module ?? params.id;
  return event.all(type).find((record) => {
    const { module: of, id } = record as unknown as Fields;
    return String(of ?? id) === module;
  });
}

/** What a request may change of a record: never its identity, and nothing that it does not have. */
export function known<R extends object>(record: R, body: Fields): Partial<R> {
  const fixed = ['id', 'uuid', 'app', 'url_name'];
  const fields = Object.entries(body).filter(([name]) => name in record && !fixed.includes(name));
  return Object.fromEntries(fields) as Partial<R>;
}

/** The fields that stand in the path, such as the chat of a message. */
function inPath(sample: object, params: Record<string, string>): Fields {
  const fields = Object.entries(params).filter(([name]) => name !== 'app');
  return Object.fromEntries(
    fields.map(([name, value]) => {
      const example = (sample as Fields)[name];
      return [name, typeof example === 'number' ? Number(value) : value];
    }),
  );
}
