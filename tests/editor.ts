// Opens the whole program for a test: a real host with folders of its own, and the editor's page to drive.
import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { startHost, type Host } from '../host/start';
import { attach } from '../scripts/attach.mjs';
import { PATIENCE_MS } from './setup/patience';
import { scriptedDialogs, type DialogAnswers } from './scripted-dialogs';

export interface OpenEditor {
  page: Page;
  host: Host;
  answers: DialogAnswers;
  /** Scratch space, gone after `close`. */
  folder: string;
  /** Ends the program without asking about unsaved work. Rejects when something went wrong in the page that nobody caught. */
  close(): Promise<void>;
}

declare global {
  /** In the page: what the notices said that no test has waited for yet. */
  var notices: string[];
}

/** On a busy machine a notice can be gone before anybody looks: each is kept. */
function keepNotices(): void {
  globalThis.notices = [];
  const box = document.getElementById('toast')!;
  const keep = new MutationObserver(() => notices.push(box.textContent));
  keep.observe(box, { childList: true, characterData: true, subtree: true });
}

/** Waits for a notice with this text, which may have come already. */
export async function notice(page: Page, text: string): Promise<void> {
  await page.waitForFunction((expected) => {
    const at = notices.findIndex((said) => said.includes(expected));
    // The same text later is another notice.
    if (at >= 0) notices.splice(at, 1);
    return at >= 0;
  }, text);
}

/** In English, behind the closed welcome screen. One at a time in each test file. To start again with the same settings, pass a `data` folder of the test's own. */
export async function openEditor(options: { data?: string } = {}): Promise<OpenEditor> {
  const folder = await mkdtemp(join(tmpdir(), 'tavelo-test-'));
  const data = options.data ?? join(folder, 'data');
  const settings = join(data, 'settings.json');
  await mkdir(data, { recursive: true });
  if (!existsSync(settings)) await writeFile(settings, '{"zx-lang":"en"}');
  const answers: DialogAnswers = { open: [], save: [], folder: [] };
  const host = await startHost({
    data,
    dialogs: scriptedDialogs(answers),
    headless: true,
    debugPort: true,
  });
  const { browser, page } = await attach(join(data, 'profile'));
  page.setDefaultTimeout(PATIENCE_MS);
  const faults: Error[] = [];
  page.on('pageerror', (fault) => faults.push(fault));
  await page.waitForLoadState();
  await page.evaluate(() => document.getElementById('welcomeModal')!.classList.remove('open'));
  await page.evaluate(keepNotices);
  return {
    page,
    host,
    answers,
    folder,
    async close() {
      await browser.close();
      await host.stop();
      await rm(folder, { recursive: true, force: true, maxRetries: 5 });
      if (faults.length > 0) throw new AggregateError(faults, `In the page: ${faults.join(', ')}`);
    },
  };
}
