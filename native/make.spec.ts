import { describe, it, expect, beforeAll } from 'vitest';
import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { oldest } from '../tools/browsers';
import { make } from './make';

/** What app/data/device/native.ts reads from the phone's page. */
const GLOBALS = [
  'OneSignal',
  'IonicDeeplink',
  'cordova.InAppBrowser.open',
  'cordova.plugins.notification.badge',
  'device',
  'navigator.appInfo',
  'navigator.camera',
  'window.requestFileSystem',
];

describe('a phone project', () => {
  const page = `${tmpdir()}/phone-page-${process.pid}`;
  const settings = { API_URL: 'https://api.test/', ABLY_KEY: 'a.b:c' };

  beforeAll(() => {
    // All packages are installed: nothing has to be fetched.
    process.env['npm_config_offline'] = 'true';
    mkdirSync(`${page}/assets/data`, { recursive: true });
    writeFileSync(`${page}/index.html`, '<html><head><base href="/"/></head></html>');
  });

  it('holds the page with its settings, the plugins and the identifier of its build', () => {
    const project = make({ build: 'demo', page, settings });
    // That for iPhones stays beside it.
    expect(project).toMatch(/demo-android$/);
    const android = `${project}/platforms/android/app/src/main`;
    const read = (file: string) => readFileSync(`${android}/${file}`, 'utf8');

    expect(read('res/xml/config.xml')).toContain('id="app.tarvix.demo"');
    expect(read('java/app/tarvix/demo/MainActivity.java')).toContain('package app.tarvix.demo;');
    const index = read('assets/www/index.html');
    expect(index).toMatch(
      /<head><script src="cordova.js"><\/script>.*<base [^>]*><script>.*'base'/s,
    );
    // Its policy knows the script that was added.
    const [, added = ''] = /<script>(.*?)<\/script>/s.exec(index)!;
    expect(index).toContain(`'sha256-${createHash('sha256').update(added).digest('base64')}'`);
    expect(JSON.parse(read('assets/www/assets/data/appConfig.json'))).toEqual(settings);
    const plugins = read('assets/www/cordova_plugins.js');
    for (const name of GLOBALS) expect(plugins).toContain(`"${name}"`);
    // Its icons are ours in every size, none the shell's own.
    const pictures = readdirSync(`${android}/res`, { recursive: true, encoding: 'utf8' });
    const icons = pictures.filter((file) => /launcher.*png|cdv_splash/.test(file));
    const own = `${project}/icons`;
    const ours = new Set(readdirSync(own).map((file) => readFileSync(`${own}/${file}`, 'base64')));
    const foreign = icons.filter(
      (file) => !ours.has(readFileSync(`${android}/res/${file}`, 'base64')),
    );
    expect([icons.length, foreign]).toEqual([25, []]);
  }, 60_000);

  it('asks for an iPhone that can show the page', () => {
    const project = make({ build: 'demo', platform: 'ios', page, settings });
    const plan = readFileSync(`${project}/platforms/ios/App.xcodeproj/project.pbxproj`, 'utf8');
    expect(plan).toContain(`IPHONEOS_DEPLOYMENT_TARGET = ${oldest.ios};`);
  }, 60_000);

  it.each([
    ['demo', 'API_URL', '/api/'],
    ['demo', 'API_URL', 'http://api.test/'],
    ['demo', 'API_URL', 'https://api.test'],
    ['demo', 'ABLY_KEY', ''],
    ['tarvix', 'CONTAINER_ONESIGNAL_ID', ''],
    ['bellwyn', 'BELLWYN_ONESIGNAL_ID', ''],
  ] as const)('of %s is refused when its %s is "%s"', (build, name, value) => {
    const whole = { ...settings, CONTAINER_ONESIGNAL_ID: 'one', BELLWYN_ONESIGNAL_ID: 'two' };
    const faulty = { ...whole, [name]: value };
    expect(() => make({ build, page, settings: faulty })).toThrow(name);
  });
});
