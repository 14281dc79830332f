import type { IHttpParamSerializer, IRequestConfig } from 'angular';
import { pathSegment } from './path-segment';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Method and path, then the names of the query's parameters, or the word "data" where a body is sent. */
type Operation = `${Method} /${string}`;

interface Answer<T> {
  data: T;
  status: number;
}

/** AngularJS's `$http`, or any function that sends what is described and promises the answer. */
type RequestService = (request: IRequestConfig) => PromiseLike<Answer<unknown>>;

/**
 * Makes the class of a client from its operations: `appsTextList: 'GET /apps/{url_name}/text/?is_active'`.
 * Each becomes a method that takes the path's values in the order of their names, then the body or the
 * query's values, then further settings of the request, and gives the request service's answer:
 *
 *   const api = new AppsApi($http, $httpParamSerializer, CONFIG.API_URL);
 *   api.defaultHeaders['Authorization'] = 'Token 4f1c';
 *   const { data } = await api.appsAlertsRead<AlertRecord>(7, 'demo');
 */
export function createClient<const O extends Record<string, Operation>>(operations: O) {
  class Client {
    static readonly $inject = ['$http', '$httpParamSerializer', 'basePath'];

    /** Sent with each request, unless its own settings bring headers. */
    defaultHeaders: Record<string, string> = {};

    constructor(
      public requestService: RequestService,
      /** Stands here for AngularJS's injector: the request service writes the query. */
      public paramSerializer?: IHttpParamSerializer,
      /** Where the paths begin, with or without a "/" at its end. */
      public basePath = 'http://127.0.0.1:8000',
    ) {}
  }

  const methods = Client.prototype as unknown as Record<string, unknown>;
  for (const [name, operation] of Object.entries(operations)) {
    methods[name] = function (this: Client, ...values: unknown[]) {
      return this.requestService(describeRequest(this, name, operation, values));
    };
  }
  return Client as unknown as Pick<typeof Client, '$inject'> &
    (new (...args: ConstructorParameters<typeof Client>) => Client & Methods<O>);
}

function describeRequest(
  client: { basePath: string; defaultHeaders: Record<string, string> },
  name: string,
  operation: Operation,
  values: unknown[],
): IRequestConfig {
  const [method, address, body] = operation.split(' ') as [Method, string, 'data'?];
  const [path, query] = address.split('?') as [string, string?];
  const required = Array.from(path.matchAll(/{(\w+)}/g), ([, placeholder]) => placeholder!).sort();
  if (body) required.push(body);
  const optional = query?.split('&') ?? [];
  const given = new Map([...required, ...optional, 'options'].map((key, i) => [key, values[i]]));

  const filled = path.replace(/{(\w+)}/g, (_all, key: string) => pathSegment(given.get(key)));
  const missing = required.find((key) => given.get(key) == null);
  if (missing) {
    throw new Error(`Required parameter ${missing} was null or undefined when calling ${name}.`);
  }
  return {
    method,
    url: client.basePath.replace(/\/$/, '') + filled,
    ...(body && { data: given.get(body) }),
    params: Object.fromEntries(
      [...given].filter(([key, value]) => optional.includes(key) && value !== undefined),
    ),
    headers: { ...client.defaultHeaders },
    ...(given.get('options') as Partial<IRequestConfig> | undefined),
  };
}

type Methods<O> = {
  [Name in keyof O]: <T = unknown>(...args: Arguments<O[Name]>) => Sent<O[Name], T>;
};

/** Names the operation only to be read: an editor shows method and path where somebody points at a call. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unused-vars
interface Sent<_Operation, T> extends PromiseLike<Answer<T>> {}

type Arguments<O> = O extends `${Method} ${infer Path} data`
  ? [...PathArguments<Path>, data: unknown, ...Options]
  : O extends `${Method} ${infer Path}?${infer Query}`
    ? [...PathArguments<Path>, ...QueryArguments<Query>, ...Options]
    : O extends `${Method} ${infer Path}`
      ? [...PathArguments<Path>, ...Options]
      : never;

type Options = [options?: Partial<IRequestConfig>];

/** The values that a path has placeholders for. One that the list lacks makes the method uncallable. */
type PathArguments<Path, List = Placeholders> = List extends [
  [infer Name extends string, infer Argument extends unknown[]],
  ...infer Others,
]
  ? Path extends `${infer Before}{${Name}}${infer After}`
    ? [...Argument, ...PathArguments<`${Before}${After}`, Others>]
    : PathArguments<Path, Others>
  : Path extends `${string}{${string}`
    ? never
    : [];

type QueryArguments<Query> =
  Query extends `${infer Name extends keyof QueryParameters}&${infer Others}`
    ? [...QueryParameters[Name], ...QueryArguments<Others>]
    : Query extends keyof QueryParameters
      ? QueryParameters[Query]
      : never;

type Id = string | number;

/**
 * Names and tokens take no number, so that most swapped values do not compile. In the order in which methods
 * take them: by character code, so that "_" comes before letters.
 */
type Placeholders = [
  ['alert_id', [alert_id: Id]],
  ['apptoken', [apptoken: string]],
  ['archive_name', [archive_name: string]],
  ['bundle_id', [bundle_id: string]],
  ['chat_uuid', [chat_uuid: Id]],
  ['choice_id', [choice_id: Id]],
  ['client_account_pk', [client_account_pk: Id]],
  ['column_id', [column_id: Id]],
  ['company_id', [company_id: Id]],
  ['content_type', [content_type: string]],
  ['custom_field_pk', [custom_field_pk: Id]],
  ['email', [email: string]],
  ['email_validation_token', [email_validation_token: string]],
  ['feedpost_id', [feedpost_id: Id]],
  ['feedpostcomment_id', [feedpostcomment_id: Id]],
  ['group_id', [group_id: Id]],
  ['id', [id: Id]],
  ['info_id', [info_id: Id]],
  ['infobooth_id', [infobooth_id: Id]],
  ['infobooth_track_id', [infobooth_track_id: Id]],
  ['infoboothtrack_id', [infoboothtrack_id: Id]],
  ['location_id', [location_id: Id]],
  ['map_id', [map_id: Id]],
  ['module_custom_field_id', [module_custom_field_id: Id]],
  ['module_custom_field_value_id', [module_custom_field_value_id: Id]],
  ['module_id', [module_id: Id]],
  ['module_type', [module_type: string]],
  ['native_build_id', [native_build_id: Id]],
  ['note_id', [note_id: Id]],
  ['notification_id', [notification_id: Id]],
  ['object_id', [object_id: Id]],
  ['people_id', [people_id: Id]],
  ['peoplegroup_id', [peoplegroup_id: Id]],
  ['person_id', [person_id: Id]],
  ['player_id', [player_id: Id]],
  ['poll_id', [poll_id: Id]],
  ['pollresponse_id', [pollresponse_id: Id]],
  ['question_board_id', [question_board_id: Id]],
  ['question_id', [question_id: Id]],
  ['question_vote_id', [question_vote_id: Id]],
  ['relation_id', [relation_id: Id]],
  ['response_id', [response_id: Id]],
  ['row_id', [row_id: Id]],
  ['session_id', [session_id: Id]],
  ['session_linkable_id', [session_linkable_id: Id]],
  ['session_pk', [session_pk: Id]],
  ['socialinfo_id', [socialinfo_id: Id]],
  ['subtitle_id', [subtitle_id: Id]],
  ['task_id', [task_id: Id]],
  ['template_type', [template_type: string]],
  ['token', [token: string]],
  ['track_id', [track_id: Id]],
  ['url_name', [url_name: string]],
  ['user_username', [user_username: string]],
  ['username', [username: string]],
  ['uuid', [uuid: Id]],
  ['view', [view: string]],
];

interface QueryParameters {
  app_bundle_id: [app_bundle_id?: unknown];
  content_type: [content_type?: unknown];
  custom_field: [custom_field?: unknown];
  date: [date?: unknown];
  field_type: [field_type?: unknown];
  is_active: [is_active?: unknown];
  key: [key?: unknown];
  location: [location?: unknown];
  module_is_active: [module_is_active?: unknown];
  name: [name?: unknown];
  object_id: [object_id?: unknown];
  occurring_at: [occurring_at?: unknown];
  owner__username: [owner__username?: unknown];
  p: [p?: unknown];
  prefix: [prefix?: unknown];
  session_ids: [session_ids?: unknown];
  since: [since?: unknown];
  state: [state?: unknown];
  type: [type?: unknown];
}
