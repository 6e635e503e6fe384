// Writes a value from the panel: into the shown clip, and what it changed there into the other selected ones.
import { deepClone } from '../../base/values/deep-clone';
import { diffLeaves, setPathIfExists, type Leaf } from '../../model/paths';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { frames } from '../../timeline/kinds';
import { isShownClipThere, shownClip, targets } from './subject';

/** Fields of the clip itself that belong to it alone. */
const _NO_MIRROR_TOP = new Set([
  'id',
  'mediaId',
  'groupId',
  'start',
  'duration',
  'in',
  'follow',
  'children',
  'kf',
  'type',
]);

/** The same at any depth: words, what jobs found out or made for a clip, and what was painted on it. */
const _NO_MIRROR_DEEP = new Set([
  'content',
  'denoise',
  'denoisePath',
  'denoiseMode',
  'denoiseOff',
  'denoiseLen',
  'gain',
  'normalized',
  'strokes',
  'curves',
  'read',
  'learned',
  'startAt',
  'stopAt',
]);

const isOwn = (key: string, depth: number): boolean =>
  _NO_MIRROR_DEEP.has(key) || (depth === 0 && _NO_MIRROR_TOP.has(key));

const isFrame = ({ shape }: Clip): boolean => shape?.kind === 'frame';

const FADES = /^(videoFade|animIn|animOut|transform\.opacity)\b/;

/** Meant for films, it would show through a censor what that hides. */
export const uncovers = (clip: Clip, path: string): boolean => S.isCensor(clip) && FADES.test(path);

/** Frames and other shapes have the same fields with other meanings. */
const takes = (clip: Clip, from: Clip, { path }: Leaf): boolean =>
  path[0] === 'shape' ? isFrame(clip) === isFrame(from) : S.isCensor(from) || !uncovers(clip, path.join('.'));

/** While a setter runs: every clip that the edit reaches, and the shown one as it was. */
let reached: Clip[] = [];

/**
 * For setters: changes each clip that the edit reaches by itself, like a missing colour that every clip needs but may
 * have of its own. Such a change isn't copied from the shown clip to the others.
 */
export const inEach = (change: (clip: Clip) => void): void => reached.forEach(change);

/** For setters: changes the shown clip, and nothing is copied to the others. */
export const alone = (change: (clip: Clip) => void): void =>
  reached.filter((clip) => clip.id === reached[0].id).forEach(change);

/** `set` writes into the shown clip. The caller opens and closes the edit. */
export function _runSet<T>(set: (value: T) => void, value: T, isSlider = false): void {
  const shown = shownClip();
  // Its record is dead after an undo.
  if (shown && !isShownClipThere()) return;
  const all = targets();
  const [, ...others] = all;
  const settle = all.map((clip) => frames.holdPlace(clip, isSlider));
  const before = shown && others.length > 0 ? deepClone(shown) : null;
  reached = shown ? [shown, ...others, ...(before ? [before] : [])] : [];
  try {
    set(value);
  } finally {
    reached = [];
  }
  for (const leaf of shown && before ? diffLeaves(before, shown, isOwn) : [])
    for (const clip of others) if (takes(clip, shown!, leaf)) setPathIfExists(clip, leaf.path, leaf.value);
  for (const end of settle) end();
}
