/*
 * Starts the demo server on the port and host of the environment, then prints its address, the
 * sign-ins and the challenge codes.
 */
import { accounts, seedEvents } from './events';
import { startDemo } from './server';

// HOST=0.0.0.0 lets other devices in, such as a phone in the same network.
const { PORT = '9000', HOST } = process.env;
const demo = await startDemo({ port: Number(PORT), host: HOST }).catch((error) => {
  // Only a taken port gets the hint, 9001 after 9000; other errors are thrown on.
  if (error.code !== 'EADDRINUSE') throw error;
  console.error(`Port ${PORT} is taken. Choose another one: PORT=${Number(PORT) + 1} npm start`);
  process.exit(1);
});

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
