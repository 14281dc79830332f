import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    PortalRoutes: typeof PortalRoutes;
  }
}

export const PortalRoutes = constant('PortalRoutes', {
  PORTAL: 'app.modules.portal',
  PORTAL_APP_INFO: 'app.portal-app',
});
