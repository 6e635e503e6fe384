// The ways to a picture without the background behind its people: the preview takes what is ready, a film waits.
import { redraw } from '../../base/redraw';
import { workBuffer } from '../../base/surface';
import type { Clip } from '../../model/types';
import type { Drawable } from '../../preview/types';
import { _load, ask } from './ask-model';
import { _compose, _opts, DEFAULTS } from './compose';
import { SIDE } from './model';
import { state, type MaskEntry, type Subject } from './state';

const POLL_MS = 5;

/** What was made from another file is forgotten. */
function _entry({ id, mediaId }: Subject): MaskEntry {
  const known = state._cache.get(id);
  if (known?.mediaId === mediaId) return known;
  const entry: MaskEntry = {
    mediaId,
    canvas: document.createElement('canvas'),
    ready: false,
    work: document.createElement('canvas'),
    prev: null,
    prevT: NaN,
    prevW: 0,
    prevH: 0,
    sig: '',
    seen: null,
    inFilm: false,
    turn: 0,
  };
  // Its pixels are read and written for every mask.
  entry.work.getContext('2d', { willReadFrequently: true });
  state._cache.set(id, entry);
  return entry;
}

function signature(clip: Subject, sw: number, sh: number): string {
  const { edge, soft, smooth, clean } = _opts(clip);
  return [sw, sh, edge, soft, smooth, clean].join('|');
}

const smallBuffer = workBuffer({ willReadFrequently: true });

/** What the model is shown. Two pictures that look the same to it have the same people. */
function look(source: Drawable): ImageData {
  const g = smallBuffer(SIDE, SIDE);
  // The usual smoothing skips pixels of what is drawn in less than half its size.
  g.imageSmoothingQuality = 'medium';
  g.fillRect(0, 0, SIDE, SIDE);
  g.drawImage(source, 0, 0, SIDE, SIDE);
  return g.getImageData(0, 0, SIDE, SIDE);
}

function isSame(a: ImageData, b: ImageData | null): boolean {
  if (!b) return false;
  const [one, other] = [a, b].map(({ data }) => new Uint32Array(data.buffer)) as [Uint32Array, Uint32Array];
  return one.every((pixel, i) => pixel === other[i]);
}

const frameBuffer = workBuffer();

/** A picture whose people are to be cut out. */
interface Wish {
  clip: Subject;
  source: Drawable;
  seen: ImageData;
  sw: number;
  sh: number;
  time: number;
}
let turns = 0;

/** Who calls it has seen that the model is there and not busy. */
async function cutOut({ clip, source, seen, sw, sh, time }: Wish): Promise<HTMLCanvasElement> {
  const entry = _entry(clip);
  entry.turn = ++turns;
  // The source may have moved on when the answer comes.
  const frame = frameBuffer(sw, sh);
  frame.drawImage(source, 0, 0, sw, sh);
  const mask = await ask(seen);
  const inFilm = state.uncut !== null;
  if (entry.inFilm !== inFilm) entry.prevT = NaN;
  _compose(entry, clip, frame.canvas, mask, sw, sh, time);
  Object.assign(entry, { seen, inFilm, sig: signature(clip, sw, sh) });
  return entry.canvas;
}

let wishes: Wish[] = [];

/** After a frame of the preview: the clip that has waited longest comes first. */
function grantWish(): void {
  const turnOf = ({ clip }: Wish): number => _entry(clip).turn;
  const [first] = wishes.sort((a, b) => turnOf(a) - turnOf(b));
  wishes = [];
  if (!first || !state._seg || state._busy) return;
  const made = cutOut(first).catch((error: unknown) => console.warn('BgRemove:', error));
  // A stopped preview is drawn until no clip is behind any more.
  void made.then(() => redraw('frame'));
}

/**
 * The last picture that is ready, without its background; null when there is none. It never waits. In a film it is the
 * one of exactly this source, else the clip is noted in `uncut`.
 */
export function getMasked(
  clip: Clip,
  source: Drawable,
  sw: number,
  sh: number,
  time: number,
): HTMLCanvasElement | null {
  const { _seg, _busy, _failed, uncut } = state;
  const entry = _entry(clip);
  const isBehind = (seen: ImageData): boolean =>
    !entry.ready || entry.sig !== signature(clip, sw, sh) || !isSame(seen, entry.seen);
  if (uncut) {
    if (!isBehind(look(source))) return entry.canvas;
    uncut.set(clip.id, { clip, picture: source, sw, sh, time });
    return null;
  }
  if (_failed) return null;
  if (!_seg) void _load();
  else if (!_busy) {
    const seen = look(source);
    if (isBehind(seen) && wishes.push({ clip, source, seen, sw, sh, time }) === 1) queueMicrotask(grantWish);
  }
  return entry.ready ? entry.canvas : null;
}

/** Waits for the cut-out of exactly this picture; null without a model. Rejects when the model fails. */
export async function getMaskedSync(
  clip: Subject,
  source: Drawable,
  sw: number,
  sh: number,
  time: number,
): Promise<HTMLCanvasElement | null> {
  while (!state._seg || state._busy) {
    await _load();
    if (state._failed) return null;
    if (state._busy) await new Promise((done) => setTimeout(done, POLL_MS));
  }
  return cutOut({ clip, source, seen: look(source), sw, sh, time });
}

const SINGLE = '__wytnij';

/** Cuts the people out of a single picture ("wytnij obraz"), onto a surface of its own; null when that fails. */
export async function wytnijObraz(
  source: Drawable,
  sw: number,
  sh: number,
): Promise<HTMLCanvasElement | null> {
  const clip = { id: SINGLE, mediaId: null, bgAI: { ...DEFAULTS, smooth: false } };
  try {
    const cut = await getMaskedSync(clip, source, sw, sh, NaN);
    if (!cut) return null;
    const copy = Object.assign(document.createElement('canvas'), { width: sw, height: sh });
    copy.getContext('2d')!.drawImage(cut, 0, 0);
    return copy;
  } catch (error) {
    console.warn('BgRemove:', error);
    return null;
  } finally {
    state._cache.delete(SINGLE);
  }
}
