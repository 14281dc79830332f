// npm run native -- BUILD SETTINGS.json [ios]: makes the phone project of a build from the built page.
import { builds, type Build } from './builds';
import { readSettings } from '../tools/settings';
import { make, platforms, type Platform } from './make';

const [build = '', settings, platform = 'android'] = process.argv.slice(2);

const isKnown = Object.hasOwn(builds, build) && platforms.includes(platform as Platform);
if (!isKnown || !settings) {
  console.error(`Usage: npm run native -- ${Object.keys(builds).join('|')} SETTINGS.json [ios]`);
  process.exit(1);
}
try {
  const folder = make({
    build: build as Build,
    platform: platform as Platform,
    settings: readSettings(settings),
  });
  console.log(`\nMade ${folder}. Pack it there with: npx cordova build ${platform}`);
} catch (error) {
  console.error((error as Error).message);
  process.exit(1);
}
