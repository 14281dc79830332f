import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // A class registers with the older layer when its file is imported: a stand-in of one file's tests must
    // not stay for the next.
    isolate: true,
    // On a busy machine the longest take more than the usual five seconds.
    testTimeout: 30_000,
  },
});
