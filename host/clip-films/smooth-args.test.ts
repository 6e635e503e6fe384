/*
 * Checks how a stretch is divided, then makes smooth slow motion from a real film in two pieces
 * and joins them. The film shows a square moving at an even pace, so its place in a frame tells
 * which moment of the source that frame shows. A jump or a repeated frame at the joint would
 * appear as an error in time.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { toolPath } from '../../desktop/find-program';
import { makeFilm, SOUND } from '../../tests/films/make-film';
import { mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { runFfmpeg } from '../ffmpeg/ffmpeg';
import { probeMedia } from '../sources/probe';
import {
  buildPlynneKawalekArgs,
  buildPlynneZlozenieArgs,
  listaConcat,
  planPlynnegoZwolnienia,
  PLYNNE_POSREDNI,
} from './smooth-args';

// 2.5 s make two pieces because a third would be shorter than a second. Even a limit of 0 leaves
// one piece, and 0.02 s are raised to the shortest stretch.
test.each([
  [2.5, 4, [1.25, 1.25]],
  [10, 4, [2.5, 2.5, 2.5, 2.5]],
  [10, 1.9, [10]],
  [0.8, 4, [0.8]],
  [0.02, 4, [0.05]],
  [3, 0, [3]],
])('%d s in at most %d pieces', (duration, n, lengths) => {
  const plan = planPlynnegoZwolnienia(duration, n);
  expect(plan.map(({ len }) => len)).toEqual(lengths);
  expect(plan.map(({ ostatni }) => ostatni)).toEqual(lengths.map((_, i) => i === lengths.length - 1));
  expect(plan.at(-1)!.a + plan.at(-1)!.len).toBeCloseTo(Math.max(0.05, duration));
});

const WIDTH = 320;
/**
 * Pixels per second. At 2.36 s, where the tested stretch ends, the square's right edge is at about
 * 307 and so still inside the picture.
 */
const SPEED = 120;

/** Second of the source that each frame shows, by the place of a square that moves at an even pace. */
function momentsShown(film: string): number[] {
  const args = `-v error -i ${film} -vf format=gray,crop=${WIDTH}:1:0:16 -fps_mode passthrough -pix_fmt gray -f rawvideo -`;
  const rows = execFileSync(toolPath('ffmpeg')!, args.split(' '));
  return Array.from({ length: rows.length / WIDTH }, (_, frame) => {
    // Dark pixels count as nothing, or their noise would pull the middle away from the square.
    const light = Array.from(rows.subarray(frame * WIDTH, (frame + 1) * WIDTH), (v) => (v > 40 ? v : 0));
    const sum = light.reduce((total, v) => total + v, 0);
    const middle = light.reduce((total, v, x) => total + v * x, 0) / sum;
    // The square is 24 pixels wide, so its middle lies 11.5 to the right of its first pixel: a
    // middle of 71.5 means 60 / 120 = 0.5 s.
    return (middle - 11.5) / SPEED;
  });
}

test('the pieces join without a jump and run with the sound', async () => {
  // The apostrophe and the backslash in the name put the quoting of `listaConcat` to the test.
  const folder = mkdtempSync(join(tmpdir(), "tavelo-smooth-it's\\ours-"));
  const square = `-f lavfi -i color=black:s=${WIDTH}x32:r=30:d=2.5 -f lavfi -i color=white:s=24x24:r=30:d=2.5`;
  const move = `-filter_complex [0][1]overlay=x=t*${SPEED}:y=4 -pix_fmt yuv420p`;
  const src = makeFilm(join(folder, 'film.mp4'), `${square} ${SOUND.replace('d=1', 'd=2.5')} ${move}`);
  // The start falls between two frames of the source: 0.21 s are 6.3 frames.
  const [start, duration, fpsOut] = [0.21, 2.15, 120];

  // The pieces are made at the same time, yet `Promise.all` answers them in the order of the plan,
  // which the list file needs.
  const pieces = await Promise.all(
    planPlynnegoZwolnienia(duration, 2).map(async (k) => {
      const out = join(folder, `${k.i}.mkv`);
      const piece = { src, start, k, fpsSrc: 30, fpsOut, pre: '', videoArgs: PLYNNE_POSREDNI, out };
      await runFfmpeg(buildPlynneKawalekArgs(piece));
      return out;
    }),
  );
  const [lista, out] = [join(folder, 'list.ffconcat'), join(folder, 'smooth.mp4')];
  writeFileSync(lista, listaConcat(pieces));
  const videoArgs = mfEncoderArgs({ width: WIDTH, height: 32, fps: fpsOut }, 18);
  const source = (await probeMedia(src))!;
  const whole = {
    lista,
    src,
    info: source,
    start,
    duration,
    hasAudio: true,
    tracks: [],
    videoArgs,
    audioArgs: mfAudioArgs(),
    out,
  };
  await runFfmpeg(buildPlynneZlozenieArgs(whole));

  const info = (await probeMedia(out))!;
  // 2.15 s at 120 frames a second are 258, so none was lost or doubled at the joint.
  expect(info).toMatchObject({ fps: 120, nbFrames: 258, hasAudio: true, colorSpace: 'smpte170m' });
  expect(info.duration).toBeCloseTo(duration, 1);
  const late = momentsShown(out).map((moment, frame) => moment - start - frame / fpsOut);
  // Elsewhere the filter may take another way for the square; here it would be a jump in time.
  const joint = late.length / 2;
  // Both pieces have 129 frames; looked at are the first and last eight of the film and eight on
  // either side of the joint.
  const crucial = [...late.slice(0, 8), ...late.slice(joint - 8, joint + 8), ...late.slice(-8)];
  // One frame of the result, in which the square moves by a single pixel.
  expect(Math.max(...crucial.map(Math.abs))).toBeLessThan(1 / fpsOut);
  rmSync(folder, { recursive: true });
});
