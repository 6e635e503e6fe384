import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { HostApi, HostDiagnostics } from '../../../common/bridge';
import { openDialog } from '../../base/window/dialogs/dialogs';
import { U } from '../../base/u';
import { Exporter } from '../../export/exporter';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Timeline } from '../../timeline/timeline';
import dialog from './diag-dialog.html?raw';
import { wyczyscTemp } from './clean-temp';
import { Diag } from './diag';
import { kopiuj, open } from './window';

const host = vi.hoisted(() => ({
  on: vi.fn<HostApi['on']>(),
  setLang: vi.fn<HostApi['setLang']>(),
  clipText: vi.fn<HostApi['clipText']>(),
  diagInfo: vi.fn<HostApi['diagInfo']>(),
  tempInfo: vi.fn<HostApi['tempInfo']>(),
  tempClean: vi.fn<HostApi['tempClean']>(),
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

const find = (id: string): HTMLElement => document.getElementById(id)!;
const notice = (): string => find('toast').textContent;

/** The value of the row with this label. */
const valueOf = (label: string): HTMLElement =>
  [...document.querySelectorAll('dt')].find(({ textContent }) => textContent === label)!
    .nextElementSibling as HTMLElement;

const info: Partial<HostDiagnostics> = {
  wersjaApp: '0.29.0',
  katalogTymczasowy: '/tmp/tavelo',
  ffmpeg: {
    sciezka: '/usr/bin/ffmpeg',
    wersja: '',
    h264mf: false,
    svtav1: true,
    aacmf: true,
    aacNative: true,
    blad: 'no <b>rights</b>',
  },
  skroty: [
    { accel: 'Ctrl+Shift+R', co: 'screen', ok: true, blad: null },
    { accel: 'Ctrl+Shift+L', co: 'voice', ok: false, blad: null },
  ],
  gpu: {},
};

beforeAll(() => {
  document.body.innerHTML = `${dialog}<div class="modal" id="aboutModal"></div>
    <button id="btnDiag"></button><input class="name wide"><div id="toast"></div>`;
  Diag.init();
});

beforeEach(() => {
  S.newProject();
  Object.assign(Diag, { _info: null, _dlugie: [], _okna: [], _klawisz: null });
  Exporter.running = false;
  for (const request of Object.values(host)) request.mockReset();
  host.diagInfo.mockResolvedValue(info as HostDiagnostics);
  host.tempInfo.mockResolvedValue({ files: 3, bytes: 1_600_000, dir: '/tmp/tavelo' });
});

test('only values that begin with the mark stand out, and all stand as they are written', async () => {
  await open();
  expect(valueOf('temporary folder').textContent).toBe('/tmp/tavelo  (3 files, 2 MB)');
  expect(valueOf('version').outerHTML).toBe('<dd class="bad">✖ no &lt;b&gt;rights&lt;/b&gt;</dd>');
  const encoders = valueOf('required encoders');
  expect(encoders.textContent).toBe(
    'h264_mf: ✖ no   •   libsvtav1: yes   •   aac_mf: yes   •   ✖ binary contains the native aac encoder (it must NOT)',
  );
  expect(encoders.className).toBe('');
  expect([valueOf('Ctrl+Shift+R').className, valueOf('Ctrl+Shift+L').className]).toEqual(['', 'bad']);

  await open();
  expect(host.diagInfo).toHaveBeenCalledOnce();
  host.diagInfo.mockRejectedValue(new Error('gone'));
  await open(true);
  expect([valueOf('processor').textContent, valueOf('path').textContent]).toEqual(['?', '—']);
});

test('long tasks are told with the dialogs that they belong to', async () => {
  const long = async (tasks: [ms: number, start: number][]): Promise<string[]> => {
    Diag._dlugie = tasks.map(([ms, start]) => ({ ms, start }));
    await open();
    return valueOf('long main-thread tasks (> 50 ms)').textContent.split('\n');
  };
  expect(await long([])).toEqual(['none since start-up']);
  Diag._okna = [
    { id: 'old', start: -50_000 },
    { id: 'new', start: -30_000 },
  ];
  const lines = await long([
    [99, -60_000],
    [60, -50_040],
    [60, -50_060],
    [60, -40_001],
    [60, -40_000],
    [60, -29_000],
    [501, -20_000],
  ]);
  expect(lines.map((line) => line.replace(/ {2}\(\d+ s ago\)$/, ''))).toEqual([
    '✖ 501 ms',
    '60 ms  1.0 s after opening #new',
    '60 ms',
    '60 ms  10.0 s after opening #old',
    '60 ms',
    '60 ms  0.0 s after opening #old',
  ]);
  expect(
    (
      await long([
        [501, 0],
        [500, 1],
      ])
    )[0],
  ).toMatch(/^500 ms/);
});

test('what holds the window up and what opens is noted', async () => {
  await vi.waitFor(() => {
    // Again at each look: the browser may miss one.
    const until = performance.now() + 80;
    while (performance.now() < until);
    expect(Diag._dlugie.at(-1)!.ms).toBeGreaterThan(50);
  });
  for (let i = 0; i < 11; i++) {
    find('aboutModal').classList.remove('open');
    await Promise.resolve();
    openDialog('aboutModal');
    find('aboutModal').classList.add('other');
    await Promise.resolve();
  }
  expect(Diag._okna.map(({ id }) => id)).toEqual(Array(10).fill('aboutModal'));
});

test('the last key tells where it went, and whether the editor took it', async () => {
  const lastKey = async (init: KeyboardEventInit): Promise<string> => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true, ...init }));
    await vi.waitFor(() => expect(Diag._klawisz!.przejety).not.toBeNull());
    await open();
    return valueOf('last key').textContent;
  };
  document.querySelector('input')!.focus();
  expect(await lastKey({ key: 'a', code: 'KeyA', metaKey: true })).toBe(
    'a  (KeyA)  →  INPUT.name  •  nie od użytkownika',
  );
  document.querySelector('input')!.blur();
  document.addEventListener('keydown', (press) => press.stopPropagation(), { once: true });
  expect(await lastKey({ key: 's', code: 'KeyS', altKey: true, ctrlKey: true })).toBe(
    'Ctrl+Alt+s  (KeyS)  →  BODY (żaden element nie ma fokusu)  •  przejęty  •  nie od użytkownika',
  );
});

test('the report is copied as text, or can be copied by hand', async () => {
  Diag._ostatnie = [
    { tytul: 'One', wiersze: [['a', '1\n2']] },
    { tytul: 'Two', wiersze: [['b', '3']] },
  ];
  host.clipText.mockResolvedValueOnce(true);
  await kopiuj();
  const text = host.clipText.mock.lastCall![0];
  expect(text).toMatch(/^Tavelo — diagnostyka\n.*\d.*\n\n== One ==\n {2}a: 1\n2\n\n== Two ==\n {2}b: 3\n$/);
  expect(notice()).toBe('Copied to clipboard');

  const copyText = vi.spyOn(U, 'copyText').mockResolvedValue(false);
  openDialog('diagModal');
  await kopiuj();
  copyText.mockRestore();
  const field = find('diagFallback') as HTMLTextAreaElement;
  expect([field.hidden, getSelection()!.toString()]).toEqual([false, field.value]);
  expect(field.value).toContain('== Two ==');
  await open();
  expect(field.hidden).toBe(true);
});

test('a clean-up spares what the project plays, also after an undo or a paste', async () => {
  host.tempClean.mockResolvedValue({ files: 2, bytes: 5_242_880 });
  const clip = (path: string): Clip => ({
    ...S.makeClip(null, 0, 1),
    reversed: true,
    reverse: { path: `/tmp/tavelo/${path}`, srcIn: 0, srcDur: 1 },
  });
  S.media = [
    { id: 'a', path: '/films/a.avi', playPath: '/tmp/tavelo/a.mp4', waveform: new Float32Array(9) },
  ] as unknown as MediaItem[];
  const [track] = S.project.tracks;
  track.clips = [clip('was.mp4')];
  S.edit(() => (track.clips = [clip('is "now".mp4')]));
  Timeline._clipboard = [{ clip: clip('copied.mp4'), trackId: track.id, offset: 0, ratio: '16:9' }];

  await wyczyscTemp();
  expect(host.tempClean.mock.lastCall![0]!.toSorted()).toEqual(
    ['a.mp4', 'copied.mp4', 'is "now".mp4', 'was.mp4'].map((name) => `/tmp/tavelo/${name}`),
  );
  expect(notice()).toBe('🧹 Removed 2 files (5.0 MB)');
});

test('nothing is cleaned while an export or another job needs its files', async () => {
  Exporter.running = true;
  await wyczyscTemp();
  expect(notice()).toBe('Not during an export — working copies are in use');
  Exporter.running = false;
  U.progress.start('Reversing clips');
  await wyczyscTemp();
  U.progress.done();
  expect(notice()).toMatch(/^Not while clips/);
  expect(host.tempClean).not.toHaveBeenCalled();
});
