import { accounts, seedEvents } from './events';
import { startDemo } from './server';

// HOST=0.0.0.0 lets other devices in, such as a phone in the same network.
const { PORT = '9000', HOST } = process.env;
const demo = await startDemo({ port: Number(PORT), host: HOST });

const { records, game } = seedEvents(new Date()).get('demo')!();
const codes = records.challenge
  .filter(({ id }) => game.codes.has(id))
  .map(({ id, title }) => `  ${title}: ${game.codes.get(id)}`);

console.log(`
The demo event is open: ${demo.url}/demo

Sign in as
${accounts.map(({ email, password }) => `  ${email}, password ${password}`).join('\n')}

Codes of the challenges
${codes.join('\n')}
`);
