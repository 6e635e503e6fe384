// The host's line to the editor's page; it is let go while the page hangs.
import { setTimeout as sleep } from 'node:timers/promises';
import type { Browser } from '../types';

export interface PageSession {
  /** Rejects with "closed" while the page hangs and when it has gone. */
  send<T = unknown>(method: string, params?: object): Promise<T>;
  /** Whether an event came over this line. */
  owns(session?: string): boolean;
  /** Begins to let the line go while the page hangs. */
  watch(): void;
  /** For who has heard from the page, which therefore runs: takes a line that was let go up again at once. */
  regain(): Promise<void>;
}

/** All in ms. */
const PULSE_PAUSE = 2000;
const PULSE_LIMIT = 2000;
const RETRY_PAUSE = 5000;
const RETRY_LIMIT = 200;
/** With the pauses between them about 8 seconds. */
const MISSED_PULSES = 2;

/** `prepare` runs for every new line. */
export async function attachToPage(
  browser: Browser,
  targetId: string,
  prepare: (page: PageSession) => Promise<unknown>,
): Promise<PageSession> {
  let session = '';
  /** Settles when there is a line. */
  let held = Promise.resolve();
  /** Ends the pause before the next try. */
  let heard = (): void => {};
  const attach = async () => {
    const answer = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
      targetId,
      flatten: true,
    });
    session = answer.sessionId;
  };
  const detach = () => browser.send('Target.detachFromTarget', { sessionId: session });
  const page: PageSession = {
    send: (method, params) => browser.send(method, params, session),
    owns: (other) => other === session,
    // Ends by itself, with an error, when the page has gone.
    watch: () => void watch().catch(() => {}),
    async regain() {
      heard();
      await held;
    },
  };
  const pulse = async () => {
    await page.send('Runtime.evaluate', { expression: '0' }).catch((error: Error) => {
      // A crashed page answers with an error; it may be loaded again.
      if (error.message === 'closed') throw error;
    });
    return true;
  };
  const answers = (limit: number) => Promise.race([pulse(), sleep(limit, false, { ref: false })]);

  async function letGo(): Promise<void> {
    let isHeard: boolean;
    do {
      const news = new Promise<boolean>((resolve) => (heard = () => resolve(true)));
      await detach();
      isHeard = await Promise.race([news, sleep(RETRY_PAUSE, false, { ref: false })]);
      await attach();
    } while (!(await answers(isHeard ? PULSE_LIMIT : RETRY_LIMIT)));
    // Not awaited: the page may hang again.
    prepare(page).catch(() => {});
  }

  /**
   * While anybody is attached, the browser waits for a hung page without end, and its window can't be closed.
   * Alone it offers to end the page, and its own question guards unsaved work.
   */
  async function watch(): Promise<void> {
    for (let missed = 0; ;) {
      await sleep(PULSE_PAUSE, undefined, { ref: false });
      missed = (await answers(PULSE_LIMIT)) ? 0 : missed + 1;
      if (missed < MISSED_PULSES) continue;
      held = letGo();
      await held;
      missed = 0;
    }
  }

  await attach();
  await prepare(page);
  return page;
}
