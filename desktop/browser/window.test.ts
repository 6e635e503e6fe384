/*
 * Sends browser commands to a trial window and checks what its page may do, what closes it and how
 * it comes back from a crash. Each test opens its own trial, acts through `evaluate` or `send`,
 * and reads the outcome from the browser's answers, the recorded requests or a spy given to
 * `onCloseRequest`. What the browser changes in its own time is polled. Where a test waits for an
 * event, the promise is made before the action that causes it, or the event could be missed.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { openTrialWindow } from '../fixtures/trial-window';

/**
 * `end` is tied to the running test, so it is called after a failed expectation too.
 */
async function open(...args: Parameters<typeof openTrialWindow>) {
  const trial = await openTrialWindow(...args);
  onTestFinished(trial.end);
  return trial;
}

test('the editor fills the screen, and only its page is sent the secret', async () => {
  const { browser, pages, requests, port } = await open('/bare');
  const [{ targetId }] = await pages();
  // The window first gets 1680 by 980 and is maximised after that, so the poll waits for the last
  // of these steps.
  const place = async () => (await browser.send<any>('Browser.getWindowForTarget', { targetId })).bounds;
  await expect.poll(place).toMatchObject({ width: 1920, height: 1080, windowState: 'maximized' });
  // The cookie is set only after the boot page was found, so the navigation to `/bare` is the one
  // request that may carry it. Comparing the whole list also catches a second one.
  const sent = requests.filter(({ cookie }) => cookie);
  expect(sent).toEqual([{ url: '/bare', cookie: `s${port}=secret` }]);
});

test('the guarded page leaves for no address but hands it on', async () => {
  const { window, evaluate, pages } = await open('/guarded');
  const closeRequested = vi.fn();
  window.onCloseRequest(closeRequested);
  // `stays` lives in the document's global scope. A new document would not have it, so reading it
  // at the end shows that the page was never replaced.
  await evaluate(
    `stays = true, document.querySelector('a').click(), open('https://open.example/', 'zx-kfeditor')`,
  );
  await evaluate(`document.querySelector('a').target = '_blank', document.querySelector('a').click()`);
  for (const url of ['https://script.example/', 'about:blank']) await evaluate(`location.href = '${url}'`);
  await evaluate(`location.reload()`);
  // The addresses stand in the order of the attempts: the link, `open`, the link with a new
  // target, the two set by script, and last the page's own, from the reload.
  expect(await evaluate(`external.join(' ')`)).toBe(
    'https://link.example/ https://open.example/ https://link.example/ ' +
      `https://script.example/ about:blank ${await evaluate('location.href')}`,
  );
  expect(await evaluate('stays')).toBe(true);
  expect(await pages()).toHaveLength(1);
  expect(closeRequested).not.toHaveBeenCalled();
});

test('without help from the page the host still refuses every other page and window', async () => {
  const { browser, window, evaluate, send, pages, requests, origin } = await open('/bare');
  const closeRequested = vi.fn();
  window.onCloseRequest(closeRequested);
  const next = (event: string) => new Promise((resolve) => browser.on(event, resolve));
  await evaluate('stays = true');
  for (const leave of [
    () => evaluate(`location.href = 'https://script.example/'`),
    () => evaluate('location.reload()'),
    // As the browser's own menu does it.
    () => send('Page.reload'),
  ]) {
    // A question within 1000 ms after a navigation began counts as leaving: the host refuses it
    // and does not call `closeRequested`. The attempt itself is not awaited; the dialog shows that
    // it got as far as the question.
    const asked = next('Page.javascriptDialogOpening');
    leave().catch(() => {});
    await asked;
  }
  // Without the question the navigation gets as far as its request. The host fails that one, since
  // `loading` is false again after the editor's page was let through, so the server never sees
  // `/elsewhere`.
  await evaluate('onbeforeunload = null');
  const stopped = next('Page.frameStoppedLoading');
  await evaluate(`location.href = '/elsewhere'`);
  await stopped;
  // Both calls return a window, so the windows do come into being and are closed afterwards; hence
  // the poll for a single page.
  expect(await evaluate(`[open('about:blank', 'other'), open('/boot', 'zx-kf')].every(Boolean)`)).toBe(true);
  await expect.poll(pages).toHaveLength(1);
  // It moves to another process while it is looked at.
  const foreign = `${origin.replace('127.0.0.1', 'localhost')}/boot`;
  await evaluate(`frame = document.createElement('iframe'), document.body.append(frame)`);
  // Without waiting for the new window, the poll below could count one page before the window was
  // there and pass too early.
  const created = next('Target.targetCreated');
  expect(await evaluate(`!!frame.contentWindow.open('${foreign}')`)).toBe(true);
  await created;
  await expect.poll(pages).toHaveLength(1);
  expect(await evaluate('stays')).toBe(true);
  expect(requests.map(({ url }) => url)).not.toContain('/elsewhere');
  expect(closeRequested).not.toHaveBeenCalled();
});

test('the window springs back to its smallest useful size', async () => {
  const { browser, pages } = await open('/guarded');
  const [{ targetId }] = await pages();
  const { windowId } = await browser.send<any>('Browser.getWindowForTarget', { targetId });
  // The window starts maximised, so it is made normal before it gets a size.
  for (const bounds of [{ windowState: 'normal' }, { width: 600, height: 900 }])
    await browser.send('Browser.setWindowBounds', { windowId, bounds });
  const size = async () => (await browser.send<any>('Browser.getWindowBounds', { windowId })).bounds;
  // Only the width is too small: 600 grows to 1200, while the height of 900 stays.
  await expect.poll(size).toMatchObject({ width: 1200, height: 900 });
});

test('developer tools are closed at once', async () => {
  const { browser, pages } = await open('/bare');
  const [{ targetId }] = await pages();
  const opened = await browser.send<any>('Target.openDevTools', { targetId });
  const ids = async () =>
    (await browser.send<any>('Target.getTargets')).targetInfos.map((t: any) => t.targetId);
  await expect.poll(ids).not.toContain(opened.targetId);
});

test('the keyframe editor opens where it was, on another display too, and opens nothing itself', async () => {
  const { browser, evaluate, pages } = await open('/guarded', ['--screen-info={1920x1080}{1600x1200}']);
  const openAt = (features: string) =>
    evaluate(`child = open('about:blank', 'zx-kfeditor', '${features}'), child.document.title`);
  // Gives undefined as long as no page has an opener, so a poll simply tries again.
  const bounds = async () => {
    const child = (await pages()).find(({ openerId }) => openerId);
    return (
      child && (await browser.send<any>('Browser.getWindowForTarget', { targetId: child.targetId })).bounds
    );
  };
  // The first display is 1920 wide, so 2000 from the left lies on the second.
  expect(await openAt('width=1000,height=700,left=2000,top=100')).toBe('Tavelo');
  await expect.poll(bounds).toMatchObject({ left: 2000, top: 100, width: 1000, height: 700 });
  expect(await evaluate(`child.open('about:blank', 'zx-kfeditor')`)).toBe(null);
  await evaluate('child.close()');
  // `open` with the name of a living window would take that one again, so the old one must be gone
  // first.
  await expect.poll(pages).toHaveLength(1);
  // 9000 lies on neither display and 100 by 100 is too small. The window becomes 900 by 560 in the
  // middle of the first display: (1920 - 900) / 2 = 510 and (1080 - 560) / 2 = 260.
  await openAt('width=100,height=100,left=9000,top=100');
  await expect.poll(bounds).toMatchObject({ left: 510, top: 260, width: 900, height: 560 });
});

test('the close button only asks, each time again; close() asks nothing', async () => {
  const { browser, window, send, evaluate } = await open('/guarded');
  const closeRequested = vi.fn();
  window.onCloseRequest(closeRequested);
  for (const times of [1, 2]) {
    // Runs the page's question as the button does.
    send('Page.close').catch(() => {});
    await expect.poll(() => closeRequested.mock.calls.length).toBe(times);
    // A page with an open dialog runs no script, so an answer shows that the question was refused
    // and the page lives on.
    expect(await evaluate('1 + 1')).toBe(2);
  }
  // This goes straight to the browser's end and not through the page's question.
  await window.close();
  await Promise.all([window.closed, browser.ended]);
});

test('a crashed page comes back once, is guarded then, and does not hold the window', async () => {
  const { browser, window, send, evaluate } = await open('/guarded');
  const closeRequested = vi.fn();
  window.onCloseRequest(closeRequested);
  const crash = async () => {
    const crashed = new Promise((resolve) => browser.on('Target.targetCrashed', resolve));
    send('Page.crash').catch(() => {});
    await crashed;
  };
  await crash();
  // Guarded, but still loading.
  await expect.poll(() => evaluate('document.images.length').catch(() => 0)).toBe(1);
  send('Page.close').catch(() => {});
  await expect.poll(() => closeRequested.mock.calls.length).toBe(1);

  // The second crash comes within the 30 seconds of `CRASH_PAUSE`, so the host does not reload. No
  // page is left to ask, and the window closes with the spy still at one call.
  await crash();
  send('Page.close').catch(() => {});
  await Promise.all([window.closed, browser.ended]);
  expect(closeRequested).toHaveBeenCalledOnce();
});

test('the page learns the paths of its files', async () => {
  const { window, send, evaluate } = await open('/guarded');
  const { root } = await send('DOM.getDocument');
  const { nodeId } = await send('DOM.querySelector', { nodeId: root.nodeId, selector: 'input' });
  await send('DOM.setFileInputFiles', { nodeId, files: [import.meta.filename] });
  // The host looks files up by number in `__f`. File 4 has a path, 5 was made by script and has
  // none, and 6 does not exist; the last two both give an empty string. The closing 0 keeps the
  // expression's result a plain number.
  await evaluate(`__f = { 4: document.querySelector('input').files[0], 5: new File(['x'], 'made.txt') }, 0`);
  expect(await window.filePaths([4, 5, 6])).toEqual([import.meta.filename, '', '']);
});
