import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/**
 * The demo and the phone builds run in Node; the page's own tests need a browser's objects and have their
 * own runner.
 */
export default defineConfig({
  cacheDir: at('../node_modules/.vite'),
  resolve: { alias: { '@app': at('../app'), '@demo': at('.') } },
  test: {
    root: at('..'),
    include: ['demo/**/*.spec.ts', 'native/*.spec.ts'],
    environment: 'node',
  },
});
