import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { copyFile, readdir, readFile, rename, truncate, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import { exportJob } from '../../host/ffmpeg/jobs';
import { probeMedia } from '../../host/sources/probe';
import { notice, openEditor, type OpenEditor } from '../editor';
import { exportFilm, openProject, pretendHardware, startExport } from '../films/film-export';
import { makeFilm } from '../films/make-film';
import { DIGITS, numberedFilm } from '../films/numbered-film';
import { TEST_MS } from '../setup/patience';

const SOURCE_FPS = 30;
/** Sounds from second 1 on. */
const LATE_TONE = '-f lavfi -i aevalsrc=0.5*sin(2000*PI*t)*gte(t\\,1):s=48000:d=8';
/** The number lies from top to bottom, so that a wipe from the side shows one at each edge. */
const STANDING = '-vf transpose=cclock_flip,scale=320:180:flags=neighbor,setsar=1';
const ENCODED = '-pix_fmt yuv420p -c:v libx264 -preset veryfast';

let editor: OpenEditor;
let source: string;
beforeAll(async () => {
  editor = await openEditor();
  editor.page.setDefaultTimeout(TEST_MS);
  source = makeFilm(
    join(editor.folder, 'source.mp4'),
    `${numberedFilm(SOURCE_FPS, 8)} ${LATE_TONE} ${STANDING} ${ENCODED}`,
  );
});
afterAll(() => editor?.close());

const decode = (film: string, args: string): Buffer =>
  execFileSync(toolPath('ffmpeg')!, ['-v', 'error', '-i', film, ...args.split(' '), '-'], {
    maxBuffer: 1e9,
  });

/** The numbers at the left and at the right edge of each picture. */
function numbersOf(film: string): [number, number][] {
  const edge = (x: string) => `crop=iw/50:ih:${x}:0,scale=1:${DIGITS}:flags=area`;
  const graph = `[0:v]split[a][b];[a]${edge('0')}[l];[b]${edge('iw-ow')}[r];[l][r]hstack`;
  const pixels = decode(film, `-filter_complex ${graph} -fps_mode passthrough -pix_fmt gray -f rawvideo`);
  const isSet = (frame: number, digit: number, side: number) =>
    pixels[(frame * DIGITS + digit) * 2 + side] > 128;
  const read = (frame: number, side: number) =>
    Array.from({ length: DIGITS }, (_, i) => (isSet(frame, i, side) ? 2 ** i : 0)).reduce((a, b) => a + b);
  return Array.from({ length: pixels.length / (2 * DIGITS) }, (_, f) => [read(f, 0), read(f, 1)]);
}

const CLIPS = [
  { file: 'film', start: 0, duration: 1, in: 0 },
  { file: 'film', start: 1, duration: 0.5, in: 3, speed: 2 },
  { file: 'film', start: 1.5, duration: 1, in: 5, speed: 0.5 },
  { file: 'film', start: 2.5, duration: 0.5, in: 6.2, freeze: true },
  { file: 'film', start: 3, duration: 1, in: 1.4, transition: { type: 'wipe', duration: 0.5 } },
  { file: 'film', start: 4, duration: 1, in: 4 },
];

function numberAt(clip: (typeof CLIPS)[number], time: number): number {
  const played = clip.freeze ? 0 : (time - clip.start) * (clip.speed ?? 1);
  return Math.floor((clip.in + played) * SOURCE_FPS + 0.001);
}

test.each([
  [60, 'h264', '', 'compatibility mode', true],
  [30, 'av1', '', 'compatibility mode', true],
  [25, 'h264', 'avc1', 'hardware encoder', true],
  [24, 'av1', 'av01', 'hardware encoder', true],
  [30, 'av1', 'avc1', 'frames via the hardware H.264 encoder', true],
  // Without a decoder every clip shows its player.
  [24, 'h264', '', 'compatibility mode', false],
])(
  'every frame is the right one: %i a second, %s, hardware “%s”, %s, decoder %s',
  async (fps, format, hardware, way, hasDecoder) => {
    await pretendHardware(editor, hardware, hasDecoder);
    await openProject(editor, { files: { film: source }, tracks: [CLIPS] });
    const film = await exportFilm(editor, `${format}${hardware}${fps}`, {
      expFps: String(fps),
      expFormat: format,
    });
    expect(await editor.page.locator('#expProgressText').textContent()).toContain(way);
    expect(await probeMedia(film)).toMatchObject({ codec: format, fps, nbFrames: 5 * fps, hasAudio: true });
    const wrong = numbersOf(film).flatMap(([left, right], frame) => {
      const time = (frame + 0.5) / fps;
      const clip = CLIPS.find(({ start, duration }) => time < start + duration)!;
      const share = clip === CLIPS[5] ? (time - 4) / 0.5 : 1;
      // The very edges change at the transition's ends.
      if (share < 0.2 || (share > 0.8 && share < 1)) return [];
      const wanted = [numberAt(clip, time), numberAt(share < 1 ? CLIPS[4] : clip, time)];
      return left === wanted[0] && right === wanted[1] ? [] : [{ frame, left, right, wanted }];
    });
    expect(wrong).toEqual([]);
  },
);

test('a film with a hole is played from a copy from there on', async () => {
  const film = join(editor.folder, 'damaged.mp4');
  const bytes = await readFile(source);
  const middle = bytes.length >> 1;
  await writeFile(film, bytes.fill(0, middle, middle + 3000));
  await pretendHardware(editor, '');
  await openProject(editor, { files: { film }, tracks: [[{ file: 'film', start: 0, duration: 8 }]] });
  const shown = numbersOf(await exportFilm(editor, 'mended', { expFps: '30', expFormat: 'h264' }));
  expect(shown).toHaveLength(240);
  const wrong = shown.flatMap(([number], frame) => (number === frame ? [] : [frame]));
  // Up to the next keyframe nothing could be saved.
  expect(wrong.filter((frame) => frame < 120 || frame > 180)).toEqual([]);
});

/** When the sound begins and ends, in ms. */
function edgesOf(samples: ArrayLike<number>): number[] {
  const edges: number[] = [];
  let last = -Infinity;
  for (let i = 0; i < samples.length; i++) {
    if (Math.abs(samples[i]) < 0.2) continue;
    if (i - last > 480) edges.push(last / 48, i / 48);
    last = i;
  }
  return [...edges.slice(1), last / 48];
}

test('the sound lies where the picture is, to the millisecond', async () => {
  const clips = [
    { file: 'film', start: 0, duration: 1.5, in: 0 },
    { file: 'film', start: 1.5, duration: 1.5, in: 0.25 },
    { file: 'film', start: 3, duration: 0.5, in: 0 },
  ];
  await openProject(editor, { files: { film: source }, tracks: [clips] });
  const film = await exportFilm(editor, 'sound', {});
  // Players must agree with ffmpeg about where the sound of an MP4 begins.
  const played = await editor.page.evaluate(async (film) => {
    const bytes = await (await fetch(`/media?p=${encodeURIComponent(film)}`)).arrayBuffer();
    const sound = await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(bytes);
    return [...sound.getChannelData(0)];
  }, film);
  const pcm = decode(film, '-ac 1 -ar 48000 -f f32le');
  for (const samples of [played, new Float32Array(pcm.buffer, pcm.byteOffset, pcm.length / 4)]) {
    const edges = edgesOf(samples);
    expect(edges).toHaveLength(4);
    // The encoder blurs where a sound breaks off.
    for (const [i, time] of [1000, 1500, 2250, 3000].entries())
      expect(Math.abs(edges[i] - time)).toBeLessThan(i % 2 ? 2 : 1);
  }
});

const endFfmpeg = async () => {
  execFileSync('pkill', ['-KILL', '-P', String(process.pid), '-f', 'mp4 .*\\.tmp$']);
};

/** As a shorter film that is copied over it. */
const shortenSource = async () => {
  await copyFile(source, `${source}.away`);
  await truncate(source, 100_000);
};

test.each([
  ['Cancelled', () => editor.page.click('#btnExportCancel')],
  ['ffmpeg exited with code SIGKILL — the encoder crashed', endFfmpeg],
  ['the file “source.mp4” vanished or changed meanwhile', () => rename(source, `${source}.away`)],
  ['the file “source.mp4” vanished or changed meanwhile', shortenSource],
])('an export that ends with “%s” leaves the older film, and nothing behind', async (reason, end) => {
  const { page, folder } = editor;
  await pretendHardware(editor, '');
  await openProject(editor, {
    files: { film: source },
    tracks: [[{ file: 'film', start: 0, duration: 8 }]],
  });
  const older = join(folder, 'older.mp4');
  await writeFile(older, 'older film');
  await startExport(editor, 'older', { expRes: '2160', expFps: '60', expFormat: 'h264' });
  await page.click('dialog[open]:has-text("Overwrite") button:text("Overwrite")');
  await page.locator('#expProgressText', { hasText: /Frame \d\d/ }).waitFor();
  await end();
  await notice(page, `Export aborted: ${reason}`);
  await expect.poll(() => page.locator('#btnExportStart').isEnabled()).toBe(true);
  await page.click('#btnExportCancel');
  await rename(`${source}.away`, source).catch(() => {});
  expect(exportJob.isRunning()).toBe(false);
  expect(await readFile(older, 'utf8')).toBe('older film');
  await expect.poll(async () => (await readdir(folder)).filter((name) => name.endsWith('.tmp'))).toEqual([]);
});

const isPreparing = (): boolean =>
  spawnSync('pgrep', ['-P', String(process.pid), '-f', 'zx_proxy|pcm_s16le']).status === 0;

test.each([
  [
    'Preparing footage',
    '-f lavfi -i testsrc2=s=1920x1080:d=1 -c:v libvpx-vp9 -deadline realtime -cpu-used 8',
    200,
  ],
  ['Mixing audio', `-f lavfi -i testsrc2=s=64x36:d=2 -f lavfi -i sine=d=2 ${ENCODED} -g 12`, 300],
])(
  'an export that is cancelled at “%s” leaves no film, and nothing running',
  async (stage, args, repeats) => {
    const { page, folder } = editor;
    const short = makeFilm(join(folder, 'short.mp4'), args);
    const long = makeFilm(
      join(folder, `${repeats} times.mp4`),
      `-stream_loop ${repeats} -i ${short} -c copy`,
    );
    const { duration } = (await probeMedia(long))!;
    await openProject(editor, {
      files: { film: long },
      tracks: [[{ file: 'film', start: 0, duration }]],
    });
    const film = await startExport(editor, 'cancelled', { expRes: '720' });
    await page.locator('#expProgressText', { hasText: stage }).waitFor();
    await page.click('#btnExportCancel');
    await notice(page, 'Export aborted: Cancelled');
    await expect.poll(isPreparing).toBe(false);
    expect(existsSync(film)).toBe(false);
    await page.click('#btnExportCancel');
  },
);
