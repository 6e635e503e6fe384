// The program's main window: its page, its close button, and what neither of them may do.
import { setTimeout as sleep } from 'node:timers/promises';
import { tendOtherPages } from './other-pages';
import { attachToPage, type PageSession } from './page-session';
import type { Browser, MainWindow } from '../types';

export interface MainWindowOptions {
  origin: string;
  port: number;
  secret: string;
  /** Path of the blank page that the browser was started with. */
  boot: string;
  /** Path of the editor's page. */
  page: string;
}

const SIZE = { width: 1680, height: 980 };
const GRANTED = ['microphone', 'camera', 'local-fonts'];
const DENIED = ['notifications', 'geolocation', 'midi', 'clipboard-read', 'window-management'];

/** The window must be there after this time, in ms. */
const START_LIMIT = 30_000;
/** A page that crashes again so soon is left to the browser, which offers to load it again. */
const CRASH_PAUSE = 30_000;
/** The browser asks whether to leave the page at most this long after a navigation began, in ms. */
const NAVIGATION_TIME = 1000;

/** Without a user's gesture in the page, the browser closes the window and asks nobody. */
const gesture = (page: PageSession, expression = '0') =>
  page.send('Runtime.evaluate', { expression, awaitPromise: true, userGesture: true });

async function findPage(browser: Browser, url: string): Promise<string> {
  for (const start = Date.now(); Date.now() - start < START_LIMIT; await sleep(20)) {
    const { targetInfos } = await browser.send<{ targetInfos: any[] }>('Target.getTargets');
    const page = targetInfos.find((target) => target.type === 'page' && target.url === url);
    if (page) return page.targetId;
  }
  throw new Error('The browser started but showed no window.');
}

async function setPermissions(browser: Browser, origin: string): Promise<void> {
  const set = (setting: string) => (name: string) =>
    browser.send('Browser.setPermission', { permission: { name }, setting, origin });
  // Not every version of the browser knows every name.
  await Promise.allSettled([...GRANTED.map(set('granted')), ...DENIED.map(set('denied'))]);
}

/** The browser must have been started with the boot page. */
export async function openMainWindow(browser: Browser, o: MainWindowOptions): Promise<MainWindow> {
  const pageUrl = o.origin + o.page;
  const targetId = await findPage(browser, o.origin + o.boot);
  let loading = false;
  let navigationBegan = 0;
  let closeRequested: (() => void) | undefined;

  const destroyed = new Promise<void>((resolve) => {
    browser.on('Target.targetDestroyed', (target) => target.targetId === targetId && resolve());
  });
  const closed = Promise.race([destroyed, browser.ended]);
  // Other windows, and on macOS the browser itself, would live on.
  void closed.then(() => browser.end());

  // The window shows the editor and nothing else. Only a crashed page may be loaded again.
  browser.on('Fetch.requestPaused', ({ requestId, request }, session) => {
    const wanted = loading && request.url === pageUrl;
    if (wanted) loading = false;
    const answer = wanted
      ? browser.send('Fetch.continueRequest', { requestId }, session)
      : browser.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }, session);
    answer.catch(() => {});
  });

  const page = await attachToPage(browser, targetId, async (page) => {
    loading = false;
    await page.send('Page.enable');
    await page.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] });
    // A page that is just loading has no script context yet; its load event is still to come.
    await gesture(page).catch(() => {});
  });
  let lastCrash = -Infinity;
  browser.on('Target.targetCrashed', (target) => {
    if (target.targetId !== targetId) return;
    loading = true;
    if (performance.now() - lastCrash > CRASH_PAUSE) page.send('Page.reload').catch(() => {});
    lastCrash = performance.now();
  });
  browser.on('Page.loadEventFired', (_, session) => {
    if (page.owns(session)) gesture(page).catch(() => {});
  });

  // The same question comes before leaving the page and before closing the window.
  const noteNavigation = (event: { navigationType?: string }, session?: string) => {
    if (page.owns(session) && !/sameDocument/i.test(event.navigationType ?? '')) navigationBegan = Date.now();
  };
  browser.on('Page.frameRequestedNavigation', noteNavigation);
  browser.on('Page.frameStartedNavigating', noteNavigation);
  // From here on the old page is gone, and the new one may be closed while it loads.
  browser.on('Page.frameNavigated', (_, session) => {
    if (page.owns(session)) navigationBegan = 0;
  });
  browser.on('Page.javascriptDialogOpening', ({ type }, session) => {
    if (!page.owns(session) || type !== 'beforeunload') return;
    const closing = Date.now() - navigationBegan > NAVIGATION_TIME;
    navigationBegan = 0;
    // Nobody listens yet: there is nothing to lose.
    const accept = closing && !closeRequested;
    page.send('Page.handleJavaScriptDialog', { accept }).catch(() => {});
    if (closing) closeRequested?.();
  });

  const { windowId } = await browser.send<{ windowId: number }>('Browser.getWindowForTarget', { targetId });
  const setBounds = (bounds: object) => browser.send('Browser.setWindowBounds', { windowId, bounds });

  const filePath = async (id: number): Promise<string> => {
    const { result } = await page.send<{ result: { objectId?: string } }>('Runtime.evaluate', {
      expression: `window.__f?.[${Number(id)}]`,
    });
    if (!result.objectId) return '';
    const { path } = await page.send<{ path: string }>('DOM.getFileInfo', { objectId: result.objectId });
    await page.send('Runtime.releaseObject', { objectId: result.objectId });
    return path;
  };

  await tendOtherPages(browser, targetId, page);
  await setBounds(SIZE);
  await setBounds({ windowState: 'maximized' });
  await setPermissions(browser, o.origin);
  // Cookies ignore the port, so it stands in the name.
  await page.send('Network.setCookie', {
    name: `s${o.port}`,
    value: o.secret,
    url: o.origin,
    httpOnly: true,
    sameSite: 'Strict',
  });
  loading = true;
  const { errorText } = await page.send<{ errorText?: string }>('Page.navigate', { url: pageUrl });
  if (errorText) throw new Error(`The editor's page did not load: ${errorText}`);
  await gesture(
    page,
    `document.readyState === 'complete' || new Promise((done) => addEventListener('load', done))`,
  );
  // On a slow computer the page may have been busy with its start for as long as one that hangs.
  page.watch();
  // The mouse's back button would lead to the blank page.
  await page.send('Page.resetNavigationHistory');

  return {
    // Unlike a request to the page, this works also while the page hangs.
    restoreAndFocus: () => browser.send('Target.activateTarget', { targetId }),
    minimise: () => setBounds({ windowState: 'minimized' }),
    onCloseRequest: (f) => void (closeRequested = f),
    close: () => browser.end(),
    async filePaths(ids) {
      // The page itself asks.
      await page.regain().catch(() => {});
      return Promise.all(ids.map((id) => filePath(id).catch(() => '')));
    },
    async emulateFocus(enabled) {
      await page.regain();
      // The clipboard also refuses when the last click is more than some seconds ago.
      if (enabled) await gesture(page);
      await page.send('Emulation.setFocusEmulationEnabled', { enabled });
    },
    clearCache: () => page.send('Network.clearBrowserCache'),
    closed,
  };
}
