import { defineConfig, devices } from '@playwright/test';

/** Each worker starts a demo of its own (fixtures.ts), so that tests may change its data. */
export default defineConfig({
  testDir: '.',
  outputDir: '../.tmp/browser',
  fullyParallel: true,
  workers: process.env['CI'] ? 4 : '50%',
  retries: process.env['CI'] ? 1 : 0,
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: [['list'], ['json', { outputFile: '../.tmp/reports/browser.json' }]],
  use: {
    ...devices['Pixel 7'],
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium',
      // The machine may be closed to the world: without these the browser keeps asking for it.
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
    },
  },
});
