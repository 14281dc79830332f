/*
 * Builds the client class for account requests that need no event in their path. The two tokens
 * are path values, so they are encoded; the validate-email path has no slash at its end and is
 * sent that way.
 */
import { createClient } from './client';

/** Passwords, e-mail addresses and download tokens of accounts. */
export const UsersApi = /* @__PURE__ */ createClient({
  usersCmsForgotPasswordCreate: 'POST /users/cms-forgot-password/ data',
  usersForgotPasswordCreate: 'POST /users/forgot-password/ data',
  usersGetDownloadTokenList: 'GET /users/get-download-token/',
  usersUpdatePasswordCreate: 'POST /users/update-password/ data',
  usersValidateEmailRead: 'GET /users/validate-email/{email_validation_token}',
  usersVerifyEmailRead: 'GET /users/verify-email/{token}/',
});
export type UsersApi = InstanceType<typeof UsersApi>;
