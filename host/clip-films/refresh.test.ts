import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { RefreshOptions, RefreshParams } from '../../common/bridge';
import { refreshParams } from '../../common/refresh-params';
import type { LocalServer } from '../../desktop/types';
import { frameNumbers, makeFilm, numbered, SOUND } from '../../tests/films/make-film';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { jobCancel } from '../ffmpeg/long-job';
import { probeMedia } from '../sources/probe';
import { refresh } from './refresh';
import { state } from '../state';

const folder = mkdtempSync(join(tmpdir(), 'tavelo-refreshed-'));
state.TEMP_DIR = folder;
state.dataFolder = folder;
const push = vi.fn<LocalServer['push']>();
state.server = { push } as Partial<LocalServer> as LocalServer;
afterAll(() => rmSync(folder, { recursive: true }));

const UNTOUCHED: Partial<RefreshParams> = { denoise: 0, sharpen: 0, scale: 'keep', deinterlace: 'off' };
const film = (
  src: string,
  more: Partial<RefreshOptions> = {},
  params: Partial<RefreshParams> = { scale: 'keep' },
): RefreshOptions => ({ src, params: refreshParams(params), sample: false, ...more });

/** Pictures woven from two moments of a bar that moves. */
const WOVEN = [
  ...['black:s=160x96', 'white:s=20x96'].map((color) => `-f lavfi -i color=${color}:r=50:d=3`),
  `${SOUND} -filter_complex [0][1]overlay=x=n,tinterlace=interleave_top`,
  '-flags +ildct+ilme -x264-params tff=1 -pix_fmt yuv420p',
].join(' ');
let tape: string;
beforeAll(() => void (tape = makeFilm(join(folder, 'tape.mp4'), WOVEN)));

/** How many pictures have combs. */
async function combed(path: string): Promise<number> {
  const log = await runFfmpeg(['-i', path, ...'-vf idet -an -f null -'.split(' ')]);
  // Newer ffmpegs also count before the first picture.
  const [, top, bottom] = [...log.matchAll(/Multi frame detection: TFF:\s*(\d+) BFF:\s*(\d+)/g)].at(-1)!;
  return Number(top) + Number(bottom);
}

test('a tape loses its combs, and is found again when it is asked for once more', async () => {
  const wanted = film(tape, { name: 'Tape: 1998' });
  const { out, start, width, height } = await refresh(wanted);
  expect(out).toMatch(/recordings.Tape 1998 \[[\da-f]{10}\]\.mp4$/);
  expect([start, width, height]).toEqual([0, 160, 96]);
  expect(await probeMedia(out)).toMatchObject({ width, height, nbFrames: 75, hasAudio: true });
  expect([await combed(tape), await combed(out)]).toEqual([75, 0]);
  expect(push).toHaveBeenCalledWith('jobProgress', {
    job: 'refresh',
    file: 'tape.mp4',
    pct: expect.any(Number),
  });

  push.mockClear();
  expect((await refresh(wanted)).out).toBe(out);
  expect(push).not.toHaveBeenCalled();
});

test.each([
  ['25', 'mp4', 2, 50, 25],
  ['30000/1001', 'mp4', 89 / 29.97, 89, 31],
  ['30000/1001', 'mkv', 89 / 29.97, 89, 31],
])(
  'a part of a film of %s pictures a second (%s) begins with a whole one',
  async (fps, ending, begin, k, n) => {
    const src = makeFilm(join(folder, `numbers.${ending}`), `${numbered(fps, 5)} -pix_fmt yuv420p -qp 0`);
    const { out, start } = await refresh(film(src, { start: Math.ceil(begin), duration: 1 }, UNTOUCHED));
    const shown = frameNumbers(out);
    expect([start, shown[0], shown.length]).toEqual([expect.closeTo(begin, 4), k, n]);
  },
);

test('a sample shows the same silent seconds before and after', async () => {
  const sample = (denoise: number) =>
    refresh(film(tape, { sample: true, start: 1, duration: 1 }, { scale: 'keep', denoise }));
  const { orig, out } = await sample(5);
  for (const path of [orig!, out])
    expect(await probeMedia(path)).toMatchObject({ nbFrames: 50, hasAudio: false });
  expect([await combed(orig!), await combed(out)]).toEqual([50, 0]);
  const other = await sample(9);
  expect([other.orig === orig, other.out === out]).toEqual([true, false]);
});

test('a cancelled run leaves nothing behind', async () => {
  const before = readdirSync(join(folder, 'recordings'));
  push.mockImplementationOnce(() => void jobCancel('refresh'));
  await expect(refresh(film(tape, { name: 'cancelled' }))).rejects.toThrow(/^cancelled$/);
  expect(readdirSync(join(folder, 'recordings'))).toEqual(before);
});

test('only films of the disk are refreshed', async () => {
  const text = join(folder, 'text.mp4');
  writeFileSync(text, 'no film');
  const sound = makeFilm(join(folder, 'sound.mp4'), SOUND);
  const wav = makeFilm(join(folder, 'sound.wav'), SOUND);
  for (const [src, message] of [
    [join(folder, 'gone.mp4'), 'brak pliku'],
    ['http://localhost/film.mp4', 'brak pliku'],
    [basename(text), 'brak pliku'],
    [wav, 'nieobsługiwany plik'],
    [text, 'ffprobe'],
    [sound, 'ffprobe'],
  ])
    await expect(refresh(film(src)), src).rejects.toThrow(message);
});
