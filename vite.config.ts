// Builds the editor page, and with --ssr the host program.
import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { build, defineConfig, type Plugin, type Rolldown } from 'vite';
import { OLDEST_BROWSER } from './desktop/browser/find-browser.js';
import { iconMarkup } from './editor/base/window/icon-markup.ts';
import { FONT_FILES } from './editor/text/fonts/files.ts';

const editorFolder = resolve(import.meta.dirname, 'editor');
const packages = resolve(import.meta.dirname, 'node_modules');

/** Puts the HTML fragments of the panels and dialogs into the page: `<!-- include export/dialog/export-dialog.html -->`. */
function htmlFragments(): Plugin {
  const include = (html: string): string =>
    html.replace(/<!-- include (\S+) -->/g, (_, file: string) =>
      include(readFileSync(resolve(editorFolder, file), 'utf8')),
    );
  return { name: 'html-fragments', transformIndexHtml: { order: 'pre', handler: include } };
}

/** Puts the line icons into the page: `<i data-icon="undo-2"></i>`. */
function lineIcons(): Plugin {
  const folder = resolve(packages, 'lucide-static/icons');
  const draw = (html: string): string =>
    html.replace(
      /<i\s+data-icon="([\w-]+)"(?:\s+class="([^"]*)")?\s*><\/i\s*>/g,
      (_, name: string, extraClass?: string) =>
        iconMarkup(readFileSync(resolve(folder, `${name}.svg`), 'utf8'), extraClass),
    );
  return { name: 'line-icons', transformIndexHtml: { order: 'pre', handler: draw } };
}

/** Puts the fonts for texts in films beside the page, and the licences of all fonts with them. */
function fonts(): Plugin {
  return {
    name: 'fonts',
    generateBundle() {
      const put = (fileName: string, from: string) =>
        this.emitFile({
          type: 'asset',
          fileName: `assets/fonts/${fileName}`,
          source: readFileSync(resolve(packages, from)),
        });
      // Two families share some.
      for (const [file, name] of new Map(FONT_FILES.map(({ file, name }) => [file, name])))
        put(file, `@fontsource/${name}/files/${file}`);
      for (const scope of ['@fontsource', '@fontsource-variable'])
        for (const name of readdirSync(resolve(packages, scope)))
          put(`licenses/${name}.txt`, `${scope}/${name}/LICENSE`);
    },
  };
}

/** Shows the page only once the editor has filled it; the builder drops this attribute from the layout's own tag. */
function paintWhenReady(): Plugin {
  const mark = (html: string): string =>
    html.replace('<script type="module"', '<script type="module" blocking="render"');
  return { name: 'paint-when-ready', transformIndexHtml: { order: 'post', handler: mark } };
}

/**
 * Gives a module and all that it imports as one text for an interpreter: `import prelude from './prelude?script'`.
 * Run there, it leaves its default export in the variable `__tvl`.
 */
export function scriptTexts(): Plugin {
  const ending = '?script';
  return {
    name: 'script-texts',
    async load(id) {
      if (!id.endsWith(ending)) return;
      const input = id.slice(0, -ending.length);
      const { output } = (await build({
        configFile: false,
        logLevel: 'warn',
        build: {
          write: false,
          minify: false,
          // Only what the module uses comes along, not what its imports do in a page.
          rolldownOptions: {
            input,
            output: { format: 'iife', name: '__tvl' },
            preserveEntrySignatures: 'strict',
            treeshake: { moduleSideEffects: false },
          },
        },
      })) as Rolldown.RolldownOutput;
      return `export default ${JSON.stringify(output[0].code)}`;
    },
  };
}

export default defineConfig(({ isSsrBuild }) =>
  isSsrBuild
    ? { build: { target: 'node20', copyPublicDir: false, emptyOutDir: true } }
    : {
        root: editorFolder,
        envDir: import.meta.dirname,
        base: '/app/',
        plugins: [htmlFragments(), lineIcons(), fonts(), paintWhenReady(), scriptTexts()],
        worker: { format: 'es' },
        build: {
          outDir: resolve(import.meta.dirname, 'build/editor'),
          emptyOutDir: true,
          target: `chrome${OLDEST_BROWSER}`,
          assetsInlineLimit: 0,
          modulePreload: { polyfill: false },
        },
      },
);
