// npm start: installs what is missing, builds the page and serves the demo events. PORT sets another port.
import { installPackages, run } from './prepare.mjs';

installPackages();
run('npm', ['run', '--silent', 'build']);
run('npx', ['tsx', 'demo/main.ts']);
