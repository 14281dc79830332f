import { spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { environment, type Config } from '@app/data/environment/config';
import { isThisMachine } from '../demo/own-machine';
import { oldest } from '../tools/browsers';
import { withPolicy } from '../tools/content-policy';
import { builds, type Build } from './builds';
import { drawIcons } from './icons';

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const manifest = JSON.parse(readFileSync(at('../package.json'), 'utf8')) as {
  version: string;
  devDependencies: Record<string, string>;
};

export const platforms = ['android', 'ios'] as const;

export type Platform = (typeof platforms)[number];

interface Order {
  build: Build;
  platform?: Platform;
  /** The folder of the built page. */
  page?: string;
  /** Where the project is made, within this checkout: its packages lie there. */
  folder?: string;
  /** Laid over the page's own settings. */
  settings: Partial<Config>;
}

/** Makes the phone project of a build, with the page inside, and gives its folder. */
export function make({
  build,
  platform = 'android',
  page = at('../dist/browser'),
  folder = at(`build/${build}-${platform}`),
  settings,
}: Order) {
  checkSettings(build, settings);
  const { id, name } = builds[build];
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  copyPage(page, `${folder}/www`, settings);
  drawIcons(`${folder}/icons`);

  const values: Record<string, string> = { id, name, version: manifest.version, ios: oldest.ios };
  const config = readFileSync(at('config.xml'), 'utf8');
  writeFileSync(
    `${folder}/config.xml`,
    config.replace(/{(\w+)}/g, (_, key) => values[key]!),
  );
  const project = { name: id, ...requirements(platform, id, settings) };
  writeFileSync(`${folder}/package.json`, JSON.stringify(project, null, 2));

  const command = ['cordova', 'prepare', platform, '--no-telemetry'];
  const { status } = spawnSync('npx', command, {
    cwd: folder,
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  if (status !== 0) throw new Error(`The ${platform} project of "${build}" could not be made.`);
  return folder;
}

/** What is missing would show only on the phones. */
function checkSettings(build: Build, settings: Partial<Config>): void {
  const { API_URL = '', ABLY_KEY } = settings;
  if (!/^https?:/.test(API_URL)) {
    throw new Error('The settings need the whole API_URL: a phone has no server of its own.');
  }
  if (API_URL.startsWith('http:') && !isThisMachine(API_URL)) {
    throw new Error('The API_URL has to start with "https:": phones ask no other server.');
  }
  if (!API_URL.endsWith('/')) throw new Error('The API_URL has to end with "/".');
  if (!ABLY_KEY) throw new Error('The settings need an ABLY_KEY: no event opens without.');
  const { push } = builds[build];
  if (push && !settings[push]) {
    throw new Error(`The settings need a ${push}: no push notification arrives without.`);
  }
}

/** The page asks for the native shell as soon as it starts. */
const SHELL = '<script src="cordova.js"></script>';
/** Loaded from a phone's own files: relative paths then start at this file. */
const OWN_FILES = `<script>
      if (!/^https?:/.test(location.href)) document.querySelector('base').remove();
    </script>`;

function copyPage(from: string, to: string, settings: Partial<Config>): void {
  cpSync(from, to, { recursive: true, filter: (file) => !file.endsWith('.br') });
  writeFileSync(`${to}/assets/data/appConfig.json`, JSON.stringify(settings));
  const index = readFileSync(`${to}/index.html`, 'utf8');
  writeFileSync(
    `${to}/index.html`,
    withPolicy(index.replace(/<base [^>]*>/, `$&${OWN_FILES}`), settings).replace(
      '<head>',
      `<head>${SHELL}`,
    ),
  );
}

/** The plugins that app/data/device/native.ts wraps. Versions are those of this project's package.json. */
function requirements(platform: Platform, id: string, settings: Partial<Config>) {
  const plugins: Record<string, Record<string, string>> = {
    'cordova-plugin-appinfo': {},
    'cordova-plugin-badge': {},
    'cordova-plugin-camera': {},
    'cordova-plugin-device': {},
    'cordova-plugin-file': {},
    'cordova-plugin-inappbrowser': {},
    // Links such as app.tarvix.demo://open-session?id=11&targetAppUrl=demo
    'ionic-plugin-deeplinks': {
      URL_SCHEME: id,
      DEEPLINK_SCHEME: 'https',
      DEEPLINK_HOST: settings.TXEVENTAPP_URL ?? environment.TXEVENTAPP_URL,
    },
    'onesignal-cordova-plugin': {},
  };
  const names = [`cordova-${platform}`, ...Object.keys(plugins)];
  return {
    cordova: { platforms: [platform], plugins },
    devDependencies: Object.fromEntries(
      names.map((name) => [name, manifest.devDependencies[name]!]),
    ),
  };
}
