import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { KAWALEK } from './chunks';
import { toast } from './window/toast';

const link = vi.hoisted(() => ({
  request: vi.fn(async (_name: string, ..._args: unknown[]): Promise<unknown> => null),
  notice: vi.fn(),
  on: vi.fn(),
}));
vi.mock('../../desktop/page/connection', () => ({ connect: () => link }));

globalThis.zxBoot = { version: '1.2.3', settings: {} };
const { zx } = await import('./bridge');

beforeEach(() => vi.clearAllMocks());
afterEach(() => zx.setLang('pl'));

const buttons = () => [...document.querySelectorAll<HTMLElement>('dialog[open] button')];
const captions = () => buttons().map((button) => button.textContent);

test('questions use the given captions, or Yes and No of the language when one is unusable', async () => {
  const cases = [
    { given: ['Szukaj', 'x'.repeat(40)], shown: ['Szukaj', 'x'.repeat(40)] },
    { given: ['Find', 'x'.repeat(41)], shown: ['Sí', 'No'] },
    { given: ['', 'No way'], shown: ['Sí', 'No'] },
    { given: [], shown: ['Sí', 'No'] },
  ];
  zx.setLang('es');
  for (const [i, { given, shown }] of cases.entries()) {
    const answer = zx.ask('<b>Film</b>?', undefined, ...given);
    expect(captions()).toEqual(shown);
    buttons()[i % 2].click();
    expect(await answer).toBe(i % 2 === 0);
  }
});

test('what would be lost stays unless its own button is pressed', async () => {
  for (const [key, isLost] of [
    ['{Enter}', false],
    ['{Escape}', false],
    ['{Tab}{Enter}', true],
  ] as const) {
    const answer = zx.confirmLoss('Overwrite it?', 'Overwrite');
    await userEvent.keyboard(key);
    expect(await answer).toBe(isLost);
  }
});

test('the close question answers by its buttons', async () => {
  for (const [i, choice] of ['save', 'discard', 'cancel'].entries()) {
    const answer = zx.closeChoice();
    expect(captions()).toEqual(['Zapisz', 'Nie zapisuj', 'Anuluj']);
    buttons()[i].click();
    expect(await answer).toBe(choice);
  }
});

test('closing again while the question stands asks nothing new, but tells the host that we live', () => {
  const asked = vi.fn();
  zx.on('closeRequest', asked);
  const pressClose = link.on.mock.calls[0][1] as () => void;
  const press = () => {
    pressClose();
    return [asked.mock.calls.length, link.notice.mock.calls.length];
  };
  expect(press()).toEqual([1, 0]);
  zx.closeAnswer({ status: 'asking' });
  expect(press()).toEqual([1, 2]);
  expect(link.notice).toHaveBeenLastCalledWith('closeAnswer', { status: 'asking' });
  zx.closeAnswer({ status: 'cancel' });
  expect(press()).toEqual([2, 3]);
});

test('while the host shows a file dialog the editor is covered', async () => {
  const keys = vi.fn();
  document.addEventListener('keydown', keys);
  let choose = (_path: string) => {};
  link.request.mockReturnValueOnce(new Promise((resolve) => (choose = resolve)));
  const folder = zx.pickFolder();
  const cover = document.querySelector('dialog:modal')!;
  expect(document.elementFromPoint(9, 9)).toBe(cover);
  expect(document.activeElement).toBe(cover);
  document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Delete', bubbles: true }));
  expect(keys).not.toHaveBeenCalled();
  choose('/films');
  expect(await folder).toBe('/films');
  expect(document.querySelector('dialog')).toBeNull();
});

test('a drive that does not answer is named while a save waits for it, and in plain words when a project is opened', async () => {
  vi.useFakeTimers();
  const box = document.createElement('div');
  box.id = 'toast';
  document.body.append(box);
  const notice = (): string => (box.classList.contains('show') ? box.textContent : '');
  const silence = "The drive of “Trip.ludra” doesn't answer. Waiting…";
  await zx.saveProject('/nas/Trip.ludra', '{}');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(notice()).toBe('');

  let answer = (): void => {};
  const answered = new Promise<void>((resolve) => (answer = resolve));
  let goOn = (): void => {};
  const isBusy = new Promise<void>((resolve) => (goOn = resolve));
  link.request.mockImplementation((_name, path) => (path ? answered : isBusy));
  const saving = zx.saveProject('/nas/Trip.ludra', '{}');
  // During an export the host is late with all its answers.
  await vi.advanceTimersByTimeAsync(10_000);
  goOn();
  await vi.advanceTimersByTimeAsync(1000);
  expect(notice()).toBe('');
  await vi.advanceTimersByTimeAsync(8000);
  expect(notice()).toBe(silence);
  toast('Copied');
  expect(notice()).toBe('Copied');
  await vi.advanceTimersByTimeAsync(3000);
  expect(notice()).toBe(silence);
  answer();
  await saving;
  expect(notice()).toBe('');

  link.request.mockRejectedValueOnce(new Error("ETIMEDOUT: no answer, '/nas'"));
  await expect(zx.openProject()).rejects.toThrow();
  expect(notice()).toBe("The drive doesn't answer");
  vi.useRealTimers();
});

test('operations go to the host by their names; who only looks at the bridge sends nothing', async () => {
  await Promise.resolve(zx);
  JSON.stringify(zx);
  expect(zx).not.toEqual({});
  expect(link.request).not.toHaveBeenCalled();
  await zx.probe('/film.mp4');
  await zx.plugins.inspect('/new.tvlplugin');
  expect(link.request.mock.calls).toEqual([
    ['probe', '/film.mp4'],
    ['plugins.inspect', '/new.tvlplugin'],
  ]);
});

test('a long recording goes through the temporary folder', async () => {
  link.request.mockImplementation(async (name) => name);
  const recording = { ext: '.wav', base: 'lektor', projectPath: null };
  await zx.saveRecording({ ...recording, data: new Uint8Array(KAWALEK + 1) });
  expect(link.request.mock.calls.map(([name]) => name)).toEqual([
    'writeTempBegin',
    'writeTempChunk',
    'writeTempChunk',
    'writeTempEnd',
    'saveRecording',
  ]);
  expect(link.request).toHaveBeenLastCalledWith('saveRecording', { ...recording, srcPath: 'writeTempEnd' });
});

test('only PNG pictures reach the clipboard', async () => {
  const write = vi.spyOn(navigator.clipboard, 'write').mockResolvedValue();
  expect(await zx.clipImage(Uint8Array.of(0xff, 0xd8, 0xff))).toBe(false);
  expect(await zx.clipImage(new ArrayBuffer(0))).toBe(false);
  expect(write).not.toHaveBeenCalled();
  expect(await zx.clipImage(Uint8Array.of(0x89, 0x50, 0x4e, 0x47))).toBe(true);
});
