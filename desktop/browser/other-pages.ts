// Lets the editor's one child window stand where it belongs, and closes every other page.
import { KF_OKNO, opcjeOknaKf, type WorkArea } from './child-window';
import type { PageSession } from './page-session';
import type { Browser } from '../types';

async function workAreas(page: PageSession): Promise<WorkArea[]> {
  try {
    const { screenInfos } = await page.send<{ screenInfos: any[] }>('Emulation.getScreenInfos');
    return screenInfos
      .toSorted((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
      .map((screen) => ({
        x: screen.availLeft,
        y: screen.availTop,
        width: screen.availWidth,
        height: screen.availHeight,
      }));
  } catch {
    return [];
  }
}

export async function tendOtherPages(browser: Browser, mainId: string, main: PageSession): Promise<void> {
  let features = '';
  browser.on('Page.windowOpen', (request) => {
    if (request.windowName === KF_OKNO) features = request.windowFeatures.join(',');
  });

  /** The browser itself keeps a new window on the display of the old one and knows no smallest size. */
  async function place(targetId: string): Promise<void> {
    const { place, ...size } = opcjeOknaKf(features, await workAreas(main));
    const { windowId, bounds } = await browser.send<{ windowId: number; bounds: Record<string, unknown> }>(
      'Browser.getWindowForTarget',
      { targetId },
    );
    const wanted = { ...size, ...place };
    if (Object.entries(wanted).some(([name, value]) => bounds[name] !== value))
      await browser.send('Browser.setWindowBounds', { windowId, bounds: wanted });
  }

  /** It may have gone meanwhile. */
  const close = (targetId: string) => browser.send('Target.closeTarget', { targetId }).catch(() => {});

  async function tend(targetId: string, openerId?: string): Promise<void> {
    if (openerId === mainId) {
      const { sessionId } = await browser.send<{ sessionId: string }>('Target.attachToTarget', {
        targetId,
        flatten: true,
      });
      const toChild = <T>(method: string, params: object) => browser.send<T>(method, params, sessionId);
      // The page's own script context may not be there yet.
      const world = await toChild<{ executionContextId: number }>('Page.createIsolatedWorld', {
        frameId: targetId,
      });
      const { result } = await toChild<{ result: { value: string } }>('Runtime.evaluate', {
        expression: 'name',
        contextId: world.executionContextId,
      });
      if (result.value === KF_OKNO) {
        await toChild('Fetch.enable', { patterns: [{ resourceType: 'Document' }] });
        // Wherever it stands, it is of use.
        return place(targetId).catch(() => {});
      }
    }
    await close(targetId);
  }

  browser.on('Target.targetCreated', ({ targetInfo: { type, url, targetId, openerId } }) => {
    const isWindow = type === 'page' || url.startsWith('devtools:');
    if (!isWindow || targetId === mainId) return;
    // What can't be looked at is closed too.
    tend(targetId, openerId).catch(() => close(targetId));
  });
  // It dies with the editor's page, whose window then offers to load it again.
  browser.on('Target.targetCrashed', ({ targetId }) => {
    if (targetId !== mainId) void close(targetId);
  });
  await browser.send('Target.setDiscoverTargets', { discover: true });
}
