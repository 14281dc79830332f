/*
 * Builds the client class for the backend's account and token endpoints from a table of
 * operations. No path here has a placeholder, so a method takes only request settings, or a body
 * before them where the entry ends in "data". Login has no such word: its body travels in the
 * settings, as in `authLoginCreate({ data: credentials })`.
 */
import { createClient } from './client';

/** Signing in and out, outside any event. */
export const AuthApi = /* @__PURE__ */ createClient({
  authApiTokenAuthCreate: 'POST /auth/api-token-auth/',
  authApiTokenAuthDelete: 'DELETE /auth/api-token-auth/',
  authApiTokenAuthEmailCreate: 'POST /auth/api-token-auth-email/',
  authApiTokenAuthEmailDelete: 'DELETE /auth/api-token-auth-email/',
  authApiTokenDeleteList: 'GET /auth/api-token-delete/',
  authAuthTokenCreate: 'POST /auth/auth-token/',
  authAuthTokenDelete: 'DELETE /auth/auth-token/',
  authChangePasswordCreate: 'POST /auth/change-password/',
  authCheckCaptchaCreate: 'POST /auth/check-captcha/',
  authExchangeTokenCreate: 'POST /auth/exchange-token/',
  authLoginCreate: 'POST /auth/login/',
  authLogoutCreate: 'POST /auth/logout/',
  authRefreshCreate: 'POST /auth/refresh/ data',
  authRefreshTokenCreate: 'POST /auth/refresh-token/ data',
  authStartSessionCreate: 'POST /auth/start-session/',
});
/**
 * The class is a value made at run time, so this type of the same name is what lets `AuthApi`
 * annotate a variable.
 */
export type AuthApi = InstanceType<typeof AuthApi>;
