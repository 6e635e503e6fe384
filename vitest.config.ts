// Three kinds of tests: plain ones in Node.js, *.page.test.ts in a real browser, tests/*.e2e.ts with the whole program.
import { playwright } from '@vitest/browser-playwright';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { findBrowser } from './desktop/browser/find-browser.js';
import { PATIENCE_MS, TEST_MS } from './tests/setup/patience.js';
import { scriptTexts } from './vite.config.js';

const skipped = ['node_modules/**', 'build/**'];

/**
 * Finds what tests put doubles in place of, also when the repository's path has a blank or a letter with a mark: Vitest
 * then gives the test's path as an encoded address, behind the repository's path.
 */
function doublesInAnyFolder(): Plugin {
  return {
    name: 'doubles-in-any-folder',
    enforce: 'pre',
    resolveId(id, importer) {
      if (!importer?.includes('%')) return;
      const path = decodeURI(importer);
      const begin = Math.max(0, path.lastIndexOf(import.meta.dirname));
      return this.resolve(id, path.slice(begin), { skipSelf: true });
    },
  };
}

const patient = {
  expect: { poll: { timeout: PATIENCE_MS } },
  setupFiles: ['tests/setup/wait-for.ts', 'tests/setup/english.ts'],
  testTimeout: TEST_MS,
  hookTimeout: TEST_MS,
};

export default defineConfig({
  test: {
    // Opening the first page takes its time while others keep every core busy. Vitest reads this only here.
    browser: { connectTimeout: 300_000 },
    projects: [
      {
        plugins: [scriptTexts()],
        test: {
          name: 'node',
          ...patient,
          include: ['**/*.test.ts'],
          exclude: ['**/*.page.test.ts', ...skipped],
        },
      },
      {
        // Not in node_modules, which several checkouts may share.
        cacheDir: 'build/vite-page',
        // Only a worker imports them; found out late they would reload the tests.
        optimizeDeps: { include: ['@jitl/quickjs-wasmfile-release-sync', 'quickjs-emscripten-core'] },
        plugins: [scriptTexts(), doublesInAnyFolder()],
        test: {
          name: 'page',
          ...patient,
          include: ['**/*.page.test.ts'],
          exclude: skipped,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: {
                executablePath: findBrowser(),
                args: [
                  '--disable-quic',
                  '--disable-background-networking',
                  '--enable-unsafe-swiftshader',
                  '--autoplay-policy=no-user-gesture-required',
                  // The program's own server allows it by its headers.
                  '--enable-features=SharedArrayBuffer',
                ],
              },
            }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'e2e',
          ...patient,
          include: ['tests/**/*.e2e.ts'],
          // After all others.
          sequence: { groupOrder: 1 },
          globalSetup: 'tests/setup/build-editor.ts',
        },
      },
    ],
  },
});
