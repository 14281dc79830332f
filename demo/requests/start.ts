import { randomUUID } from 'node:crypto';
import { pick } from 'es-toolkit/object';
import type { RecordKey } from '../catalogue';
import type { Login } from '../identity';
import { badRequest, forbidden, Refusal } from '../refusal';
import { Answer, signedIn, text, type Call, type Rules } from '../rules';
import { bundle } from './lists';

/** What the first screens need. All else comes list by list. */
const SHOWN_FIRST: RecordKey[] = [
  'module',
  'person',
  'peopleGroup',
  'peopleModule',
  'peopleVisibility',
  'socialInfo',
  'pollGroup',
  'challenge',
  'post',
  'session',
  'map',
  'pindrop',
];

/** The terms of events that ask nobody to accept any. */
const PROMISE = {
  synopsis: '<p>Whatever you enter here is forgotten when the demo stops.</p>',
  terms: '<p>The demo keeps all data in memory, on the machine that it runs on.</p>',
};

/** Open to all, also in private events: these come before anybody can be signed in. */
export const openRules: Rules = {
  'GET bootstrap/:app/general/': ({ event }) => ({
    app: event.app,
    ...bundle(event, pick(event.data.records, ['theme', 'limitations'])),
  }),
  'GET apps/:app/': ({ event }) => event.app,
  'GET apps/:app/identity-providers/': ({ event }) => event.data.identityProviders,
  'GET apps/:app/terms/': ({ event }) => event.data.terms ?? PROMISE,

  'POST apps/:app/refresh-token/': ({ world, body }) =>
    world.identity.refresh(String(body.refresh_token)),

  'POST apps/:app/check-email/': ({ world, body }) => {
    const email = text(body, 'email');
    const account = world.identity.byEmail(email);
    const can_register = !account && mayRegister(email);
    return {
      can_login: !!account,
      can_register,
      valid_email: account ? account.valid_email : can_register,
    };
  },

  'POST apps/:app/login/': ({ world, body }) =>
    welcome(world.identity.login(text(body, 'email'), text(body, 'password'))),

  'POST apps/:app/users/basic-registration/': ({ world, event, body }) => {
    const [email, password] = [text(body, 'email'), text(body, 'password')];
    const names = { first_name: text(body, 'first_name'), last_name: text(body, 'last_name') };
    if (!mayRegister(email)) throw forbidden();
    const account = world.identity.register(email, password, !event.app.email_validation);
    world.join(event, account, names);
    return {};
  },

  'POST apps/:app/verify-passcode/': ({ event, body }) => {
    const passcode = text(body, 'passcode');
    if (passcode === '0000') return { verified: false };
    if (passcode !== event.data.passcode) throw new Refusal(422, { verified: false });
    return { verified: true, passcode };
  },

  'POST apps/:app/send-email-verification/': ({ world, event, body, home }) => {
    const account = world.identity.byEmail(text(body, 'email'));
    if (account) {
      const link = `${home}${event.app.url_name}/verify/${world.identity.link('verify', account)}`;
      world.identity.mail({ to: account.email, subject: 'Confirm your e-mail address', link });
    }
    return {};
  },
};

export const startRules: Rules = {
  'GET bootstrap/:app/authorized/': ({ event }) =>
    bundle(event, pick(event.data.records, SHOWN_FIRST)),
  'GET apps/:app/terms/has-accepted/': signedIn(({ event, user }) => ({
    has_agreed: !event.data.terms || event.data.termsAcceptedBy.includes(user.username),
  })),
  'POST apps/:app/terms/agree/': signedIn(({ event, user }) => {
    event.data.termsAcceptedBy.push(user.username);
    return {};
  }),
};

/** Requests that belong to no event. */
export const accountRules: Rules<Call> = {
  'POST auth/exchange-token/': ({ world, body }) =>
    welcome(world.identity.exchange(text(body, 'token'))),

  'GET users/verify-email/:token/': ({ world, params }) => {
    world.identity.follow('verify', params.token).valid_email = true;
    return {};
  },
  'POST users/forgot-password/': ({ world, body, home }) => {
    const account = world.identity.byEmail(text(body, 'email'));
    if (account) {
      const event = encodeURIComponent(text(body, 'app'));
      const query = `token=${world.identity.link('reset', account)}&uid=${account.id}`;
      const link = `${home}${event}/reset/?${query}`;
      world.identity.mail({ to: account.email, subject: 'Choose a new password', link });
    }
    return {};
  },
  'POST users/update-password/': ({ world, body }) => {
    const password = text(body, 'new_password');
    const account = world.identity.follow('reset', text(body, 'token'));
    if (String(body.uid) !== String(account.id)) throw badRequest('Link expired');
    account.password = password;
    return {};
  },
  'GET users/get-download-token/': signedIn<Call>(({ world, user }) =>
    world.identity.downloadToken(user),
  ),
};

/** The organisers let in whom they know. */
const mayRegister = (email: string) => /@example\.com$/i.test(email);

/** Clients send the cookie back as the header "x-csrftoken". */
function welcome(login: Login): Answer {
  return new Answer(login, { 'set-cookie': `csrftoken=${randomUUID()}; Path=/; SameSite=Lax` });
}
