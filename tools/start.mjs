// npm start: installs what is missing, builds the page and serves the demo events. PORT sets another port.
import { spawnSync } from 'node:child_process';
import { installPackages } from './prepare.mjs';

installPackages();
console.log('Building the page ...');
// The build names some hundred files: that is worth reading only when it fails.
const build = spawnSync('npm run --silent build 2>&1', { shell: true, encoding: 'utf8' });
if (build.status !== 0) {
  console.error(build.stdout);
  process.exit(1);
}
// The demo says itself what is wrong, such as a port that is taken.
process.exitCode = spawnSync('npx', ['tsx', 'demo/main.ts'], { stdio: 'inherit' }).status ?? 1;
