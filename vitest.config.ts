import { defineConfig } from 'vitest/config';

// A class registers with the older layer when its file is imported: a stand-in of one file's tests must
// not stay for the next.
export default defineConfig({ test: { isolate: true } });
