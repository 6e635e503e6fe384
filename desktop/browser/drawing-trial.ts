// Draws an SVG once in a page of its own: a few lines of it can keep a page busy for ever.
import { setTimeout as sleep } from 'node:timers/promises';
import type { Browser } from '../types';

/** In ms; honest drawings of 20,000 paths take a tenth of it. */
const LIMIT = 5000;
/** In pixels: the window may show a small drawing large. */
const SIDE = 1024;

/**
 * Called on a file field that holds the drawing: a message as large as some are would cut the line to the browser.
 * Without the graphics card, whose process serves the editor's window too.
 */
const DRAW = `async function () {
  const picture = new Image();
  picture.src = URL.createObjectURL(this.files[0]);
  await picture.decode();
  const g = new OffscreenCanvas(${SIDE}, ${SIDE}).getContext('2d', { willReadFrequently: true });
  g.drawImage(picture, 0, 0, ${SIDE}, ${SIDE});
  g.getImageData(0, 0, 1, 1);
}`;

/** Answers what draws the file in the page. */
async function prepare(browser: Browser, targetId: string, path: string): Promise<() => Promise<boolean>> {
  const { sessionId } = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
    targetId,
    flatten: true,
  });
  const send = <T>(method: string, params: object) => browser.send<T>(method, params, sessionId);
  const field = await send<{ result: { objectId: string } }>('Runtime.evaluate', {
    expression: `Object.assign(document.createElement('input'), { type: 'file' })`,
  });
  const { objectId } = field.result;
  await send('DOM.setFileInputFiles', { objectId, files: [path] });
  return async () => {
    const { exceptionDetails } = await send<{ exceptionDetails?: object }>('Runtime.callFunctionOn', {
      objectId,
      functionDeclaration: DRAW,
      awaitPromise: true,
    });
    return !exceptionDetails;
  };
}

/** False for a drawing that can't be shown, takes too long or all memory. */
export async function isDrawnInTime(browser: Browser, path: string): Promise<boolean> {
  const { targetId } = await browser.send<{ targetId: string }>('Target.createTarget', {
    url: 'about:blank',
    hidden: true,
  });
  try {
    const draw = await prepare(browser, targetId, path);
    // Only now: on a busy machine the page's start takes a while.
    return await Promise.race([draw(), sleep(LIMIT, false, { ref: false })]);
  } catch {
    return false;
  } finally {
    // Ends it also while it hangs. One that took all memory has gone.
    await browser.send('Target.closeTarget', { targetId }).catch(() => {});
  }
}
