// Makes a stretch of a film with frames between its frames, for smooth slow motion.
import { writeFile } from 'node:fs/promises';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import type { SourceStretch } from '../../common/bridge';
import { mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { ffmpegStep, partOf, type Step } from '../ffmpeg/long-job';
import { otherTracksOff } from '../sources/heard-track';
import { probeMedia, readProbe } from '../sources/probe';
import {
  buildPlynneKawalekArgs,
  buildPlynneZlozenieArgs,
  listaConcat,
  planPlynnegoZwolnienia,
  PLYNNE_POSREDNI,
  type SmoothPiece,
} from './smooth-args';
import { state } from '../state';
import { shortHash, withScratchFiles } from '../files/work-file';

/** With more, reading the film becomes the bottleneck. */
const MOST_PIECES = 4;
/** Share of the time that goes into new frames; joining takes the rest. */
const DRAWING = 0.9;

export interface SmoothOptions extends SourceStretch {
  fpsOut: number;
  hasAudio: boolean;
  /** Filters that come first; "" for none. */
  pre: string;
  out: string;
}

export async function plynneZwolnienie(
  { filePath: src, start, duration, fpsOut, hasAudio, pre, out }: SmoothOptions,
  step: Step,
): Promise<void> {
  const info = (await probeMedia(src)) ?? readProbe({});
  const { width, height, fps } = info;
  // The program and the window need a core too.
  const plan = planPlynnegoZwolnienia(duration, Math.min(MOST_PIECES, availableParallelism() - 1));
  const tag = shortHash(out, 8);
  const temp = (name: string) => join(state.TEMP_DIR, `zx_mi_${tag}${name}`);
  const pieces = plan.map(({ i }) => temp(`_${i}.mkv`));
  const lista = temp('.ffconcat');

  const drawing = partOf(step, 0, DRAWING);
  /** Seconds of each piece. */
  const drawn = plan.map(() => 0);
  const draw = (k: SmoothPiece, signal: AbortSignal) => {
    const args = buildPlynneKawalekArgs({
      src,
      start,
      k,
      fpsSrc: fps,
      fpsOut,
      pre,
      videoArgs: PLYNNE_POSREDNI,
      out: pieces[k.i],
    });
    const tell = (done: number) => {
      drawn[k.i] = k.len * Math.min(1, done);
      drawing.tell(drawn.reduce((sum, seconds) => sum + seconds, 0) / duration);
    };
    return ffmpegStep({ signal, tell }, args, k.len);
  };

  await withScratchFiles([...pieces, lista], async () => {
    await allOrNone(plan, draw, step.signal);
    await writeFile(lista, listaConcat(pieces));
    await ffmpegStep(
      partOf(step, DRAWING, 1 - DRAWING),
      buildPlynneZlozenieArgs({
        lista,
        src,
        info,
        start,
        duration,
        hasAudio,
        tracks: await otherTracksOff(src),
        videoArgs: mfEncoderArgs({ width, height, fps: fpsOut }, 18),
        audioArgs: mfAudioArgs(),
        out,
      }),
      duration,
    );
  });
}

/** Runs the jobs side by side. The first that fails ends the others, and nothing runs any more when this rejects. */
async function allOrNone<T>(
  items: T[],
  job: (item: T, stop: AbortSignal) => Promise<unknown>,
  signal: AbortSignal,
): Promise<void> {
  const failure = new AbortController();
  const stop = AbortSignal.any([signal, failure.signal]);
  const runs = items.map((item) =>
    job(item, stop).catch((error: unknown) => {
      failure.abort();
      throw error;
    }),
  );
  try {
    await Promise.all(runs);
  } finally {
    await Promise.allSettled(runs);
  }
}
