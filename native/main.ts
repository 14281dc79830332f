// npm run native -- BUILD SETTINGS.json [ios]: makes the phone project of a build from the built page.
import { readFileSync } from 'node:fs';
import type { Config } from '@app/data/environment/config';
import { builds, type Build } from './builds';
import { make, type Platform } from './make';

const [build, settings, platform = 'android'] = process.argv.slice(2);

if (!build || !(build in builds) || !settings) {
  console.error(`Usage: npm run native -- ${Object.keys(builds).join('|')} SETTINGS.json [ios]`);
  process.exit(1);
}
const folder = make({
  build: build as Build,
  platform: platform as Platform,
  settings: JSON.parse(readFileSync(settings, 'utf8')) as Partial<Config>,
});
console.log(`\nMade ${folder}. Pack it there with: npx cordova build ${platform}`);
