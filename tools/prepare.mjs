// Brings a fresh machine to where the page can be built, served and tested. Plain Node: nothing is installed yet.
import { execFileSync, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';

const STAMP = 'node_modules/.installed';

/** Runs a command whose output the user sees; throws when it fails. */
export function run(command, args, options = {}) {
  execFileSync(command, args, { stdio: 'inherit', ...options });
}

/** Installs the packages when they are missing or the lock file has changed. */
export function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(STAMP) && readFileSync(STAMP, 'utf8') === lock) return;
  console.log('Installing packages ...');
  run('npm', ['ci', '--no-audit', '--no-fund']);
  writeFileSync(STAMP, lock);
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The machine's Chromium: CHROMIUM names one, else the first on the PATH. */
export function findChromium() {
  return process.env.CHROMIUM || BROWSERS.map(findProgram).find(Boolean);
}

export function findOrInstallChromium() {
  if (!findChromium()) installFromDebian('Chromium', ['chromium']);
  const found = findChromium();
  if (!found) throw new Error('No Chromium: install one, or name it in CHROMIUM.');
  return found;
}

/** The engine of every iPhone, and a screen for it. Its tests are left out where it cannot be had. */
export function installWebKit() {
  const isThere = () => ['WebKitWebDriver', 'Xvfb'].every(findProgram);
  if (!isThere()) installFromDebian('WebKit', ['webkit2gtk-driver', 'xvfb']);
  if (!isThere()) console.warn('No WebKit on this machine: its tests are skipped.');
}

/** The oldest Chromium that the page is made for, out of a package. Its tests are left out where it cannot be had. */
export function installOldChromium() {
  const { browserslist } = JSON.parse(readFileSync('package.json', 'utf8'));
  const [version] = browserslist.join().match(/(?<=chrome )\d+/);
  const folder = `.tmp/chromium-${version}`;
  const program = `${folder}/chromium`;
  if (!existsSync(program)) {
    console.log(`Installing Chromium ${version} ...`);
    const args = ['install', '--prefix', folder, '--no-audit', '--no-fund'];
    spawnSync('npm', [...args, `@sparticuz/chromium@${version}`], { stdio: 'inherit' });
    const packages = `${folder}/node_modules`;
    const packed = `${packages}/@sparticuz/chromium/bin/chromium.br`;
    if (existsSync(packed)) {
      writeFileSync(program, brotliDecompressSync(readFileSync(packed)), { mode: 0o755 });
    }
    rmSync(packages, { recursive: true, force: true });
  }
  const { status } = spawnSync(program, ['--no-sandbox', '--version']);
  if (status !== 0) console.warn(`No Chromium ${version} on this machine: its tests are skipped.`);
}

function findProgram(name) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, name)).find(existsSync);
}

function installFromDebian(name, packages) {
  if (!findProgram('apt-get')) return;
  console.log(`Installing ${name} ...`);
  const sudo = process.getuid?.() === 0 ? [] : ['sudo'];
  for (const step of [
    ['update', '-qq'],
    ['install', '-y', '-qq', ...packages],
  ]) {
    const [command, ...args] = [...sudo, 'apt-get', ...step];
    spawnSync(command, args, {
      stdio: 'inherit',
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  }
}
