// Lets scripts use the repository's TypeScript modules.
import { resolve } from 'node:path';

/** Vite also reads the styles that the editor's modules import. */
export async function typeScriptLoader() {
  // It may just have been installed.
  const { createServer } = await import('vite');
  const vite = await createServer({
    configFile: false,
    appType: 'custom',
    logLevel: 'warn',
    server: { middlewareMode: true, ws: false, watch: null },
  });
  return {
    /** @param {string} file path from the repository's folder */
    load: (file) => vite.ssrLoadModule(resolve(file)),
    close: () => vite.close(),
  };
}
