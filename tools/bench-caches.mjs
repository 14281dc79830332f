// npm run bench:caches: measures the caches with a large event, in the browser that people use them in.
import { chromium } from '@playwright/test';
import { build } from 'esbuild';
import { findOrInstallChromium } from './prepare.mjs';

const { outputFiles } = await build({
  entryPoints: ['tools/bench-caches.page.ts'],
  bundle: true,
  write: false,
  format: 'esm',
  logLevel: 'error',
});
const browser = await chromium.launch({ executablePath: findOrInstallChromium() });
const page = await browser.newPage();
page.on('console', (message) => console.log(message.text()));
page.on('pageerror', (error) => console.error(error));
// The browser keeps records only for a page that has an address.
await page.route('**', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
await page.goto('http://localhost/');
await page.addScriptTag({ type: 'module', content: outputFiles[0].text });
await page.waitForFunction('window.isDone');
await browser.close();
