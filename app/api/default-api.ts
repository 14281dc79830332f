import { createClient } from './client';

/** The root of the API. */
export const DefaultApi = /* @__PURE__ */ createClient({
  list: 'GET /',
});
export type DefaultApi = InstanceType<typeof DefaultApi>;
