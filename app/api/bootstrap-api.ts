import { createClient } from './client';

/** The two bundles of records that an event starts with. */
export const BootstrapApi = /* @__PURE__ */ createClient({
  bootstrapAuthorizedList: 'GET /bootstrap/{url_name}/authorized/',
  bootstrapGeneralList: 'GET /bootstrap/{url_name}/general/',
});
export type BootstrapApi = InstanceType<typeof BootstrapApi>;
