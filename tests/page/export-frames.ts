// Runs in the editor's page: reads the pictures that an export gets of a film.
import { zx } from '../../editor/base/bridge';
import { _kawalkiKopii, _kopiaKlipu, _videoMediaInRange } from '../../editor/export/encoding/copies';
import { Exporter } from '../../editor/export/exporter';
import { _prepareFrame, getFrame } from '../../editor/export/frames/frames';
import { _closeSeq } from '../../editor/export/frames/seq-path';
import { Media } from '../../editor/media/media';
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { Playback } from '../../editor/playback/playback';
import { sizeOf } from '../../editor/preview/clip/drawable';
import type { Drawable } from '../../editor/preview/types';
import { numberIn } from './number-in';

/** "copy": from a working copy, as films are read that the decoder can't read themselves. */
export type Way = 'decoder' | 'player' | 'copy';

type Picture = Exclude<Drawable, null>;

/** Of a film that shows nothing but this clip. */
export const numbersOf = (path: string, way: Way, clip: Partial<Clip>, fps: number): Promise<number[]> =>
  read(path, way, clip, fps, numberIn);

/** Red, green and blue in the middle of the first frame. */
export const colourOf = async (path: string, way: Way): Promise<number[]> =>
  (await read(path, way, { duration: 0.1 }, 10, middleOf))[0];

/** What a frame of HD shows around its middle, as bytes of red, green, blue and alpha, and the picture's own width. */
export const detailOf = async (path: string, way: Way): Promise<{ width: number; bytes: number[] }> =>
  (await read(path, way, { duration: 0.1 }, 10, detailIn))[0];

function detailIn(picture: Picture): { width: number; bytes: number[] } {
  const ctx = new OffscreenCanvas(1920, 1080).getContext('2d')!;
  ctx.drawImage(picture, 0, 0, 1920, 1080);
  return { width: sizeOf(picture).w, bytes: [...ctx.getImageData(900, 480, 120, 120).data] };
}

function middleOf(picture: Picture): number[] {
  const { w, h } = sizeOf(picture);
  const ctx = new OffscreenCanvas(w, h).getContext('2d')!;
  ctx.drawImage(picture, 0, 0);
  return [...ctx.getImageData(w / 2, h / 2, 1, 1).data.subarray(0, 3)];
}

/** At the middle of each frame. */
async function read<Result>(
  path: string,
  way: Way,
  properties: Partial<Clip>,
  fps: number,
  look: (picture: Picture) => Result,
): Promise<Result[]> {
  S.newProject();
  S.media = [];
  const media = (await Media.importPath(path))!;
  const clip = Object.assign(S.makeClip(media, 0, 1), properties);
  S.project.tracks = [{ ...S.makeTrack('video', ''), clips: [clip] }];
  const range = { t0: 0, t1: clip.duration };
  Object.assign(Exporter, { running: true, _cancel: false, _expFps: fps, _zakres: range });
  Playback.workingCopy = _kopiaKlipu;
  try {
    if (way === 'player') Exporter._seqFailed.add(clip.id);
    if (way === 'copy') {
      const [{ src, zakresy }] = _videoMediaInRange(0, clip.duration);
      const copy = await zx.workCopy(src, { sekwencyjnie: true, zakresy });
      Exporter._proxies.set(media.id, _kawalkiKopii(copy)!);
    }
    const seen: Result[] = [];
    for (let frame = 0; frame < clip.duration * fps; frame++) {
      const time = (frame + 0.5) / fps;
      await _prepareFrame(time);
      seen.push(look(getFrame(clip, media, time)!));
    }
    if (Exporter._seq.has(clip.id) !== (way !== 'player')) throw new Error('It went another way.');
    return seen;
  } finally {
    _closeSeq();
    Exporter._proxies.clear();
    Exporter.running = false;
    Playback._drop(clip.id);
  }
}
