import { catalogue, type RecordKey, type RecordTypes } from '../catalogue';
import { answerForm, whole } from '../forms';
import type { Fields, LiveEvent } from '../live-event';
import { notFound } from '../refusal';
import type { Ask, Rules } from '../rules';
import { concerns, own } from './private';

/** Reading and writing of every record type. */
export const generalRules: Rules = Object.assign(
  {},
  ...(Object.keys(catalogue) as RecordKey[]).map((type) => rulesFor(type)),
);

function rulesFor<T extends RecordKey>(type: T): Rules {
  const { path, single, settingsOf } = catalogue[type];
  const list = `apps/:app/${path}/`;
  const one = single || settingsOf ? list : `${list}:id/`;
  const rules: Rules = {
    [`GET ${one}`]: (ask) => answerForm(ask.event, type, find(type, ask)),
    [`PATCH ${one}`]: (ask) => {
      const record = find(type, ask);
      return answerForm(ask.event, type, ask.event.change(type, record, known(record, ask.body)));
    },
  };
  if (one === list) return rules;
  return {
    ...rules,
    [`DELETE ${one}`]: (ask) => ask.event.remove(type, find(type, ask)),
    [`GET ${list}`]: (ask) => {
      const { app, ...fields } = ask.params;
      const records = ask.event.where(type, fields).filter((each) => concerns(ask, type, each));
      return records.map((record) => answerForm(ask.event, type, record));
    },
    [`POST ${list}`]: ({ event, params, body }) => {
      const sample = whole(type);
      const fields = { ...known(sample, body), ...inPath(sample, params) };
      return answerForm(event, type, event.add(type, whole(type, fields)));
    },
  };
}

/** The record that the path names. */
function find<T extends RecordKey>(type: T, ask: Ask): RecordTypes[T] {
  const { event, params } = ask;
  const { single, settingsOf, id, pathId = id } = catalogue[type];
  if (settingsOf) return settings(event, type, params);
  // Pages count on these in every event.
  if (single) return event.all(type)[0] ?? event.insert(type, whole(type));
  const [found] = event.where(type, { [pathId]: params.id });
  if (!found) throw notFound();
  return own(ask, type, found);
}

/** The settings of the module that the path names. Some types carry the module's id as their own. */
export function settings<T extends RecordKey>(
  event: LiveEvent,
  type: T,
  params: Record<string, string>,
): RecordTypes[T] {
  const module = params.module ?? params.id;
  const found = event.all(type).find((record) => {
    const { module: of, id } = record as unknown as Fields;
    return String(of ?? id) === module;
  });
  if (!found) throw notFound();
  return found;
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
