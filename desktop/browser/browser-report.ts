// What the browser says about itself, for the diagnostics.
import type { Browser } from '../types';

/** The browser's own name and version, and that of its script engine. */
export async function browserVersions(browser: Browser) {
  const { product, jsVersion } = await browser.send<{ product: string; jsVersion: string }>(
    'Browser.getVersion',
  );
  return { shell: product, engine: jsVersion };
}

/** Which features were switched on, and what the graphics card does, by feature name. */
export async function browserFeatures(browser: Browser) {
  const { gpu, commandLine } = await browser.send<{
    gpu: { featureStatus?: Record<string, string> };
    commandLine: string;
  }>('SystemInfo.getInfo');
  // A later switch takes the place of an earlier one.
  const [, flagi = ''] = /.*--enable-features=([^\s"]*)/s.exec(commandLine) ?? [];
  return { flagi, gpu: gpu.featureStatus ?? {} };
}
