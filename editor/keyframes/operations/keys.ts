// Setting and removing keys, and changing their values and the movement after them.
import { KF } from '../../model/keyframes';
import type { Clip, Ease, Keyframe } from '../../model/types';
import { baseSet, clampV, keys, propsFor, valueAt } from '../properties';
import { editedClip, state } from '../state';
import { local, snapT } from '../time';
import { edit, editChosen } from './edit';
import { chosenKeys, select } from './selection';

/** Sets a key, which becomes the whole selection. */
function setKey(clip: Clip, p: string, t: number, v: number): boolean {
  state.focus = p;
  return edit(() => {
    KF.set(clip, p, t, v);
    select([[KF.at(clip, p, t)!, p]]);
  });
}

/** At the playhead. */
export function toggleKey(p: string | null = state.focus): boolean {
  const clip = editedClip();
  if (!clip || p === null) return false;
  const t = local(clip);
  if (!KF.at(clip, p, t)) return setKey(clip, p, t, valueAt(clip, p, t));
  state.focus = p;
  return edit(() => {
    KF.removeAt(clip, p, t);
    select(chosenKeys(clip));
  });
}

/** Without a value the property keeps the one that it has there. */
export function addKey(p: string, t: number, v = Number.NaN): boolean {
  const clip = editedClip();
  if (!clip) return false;
  const at = snapT(clip, t);
  return setKey(clip, p, at, Number.isFinite(v) ? clampV(p, v) : valueAt(clip, p, at));
}

/** Into a key where the property has any, else for the whole clip. */
export function writeValue(clip: Clip, p: string, t: number, v: number): void {
  if (KF.has(clip, p)) KF.set(clip, p, t, clampV(p, v));
  else baseSet(clip, p, clampV(p, v));
}

/** The value at the playhead. */
export function setNow(p: string, v: number): boolean {
  const clip = editedClip();
  return !!clip && Number.isFinite(v) && edit(() => writeValue(clip, p, local(clip), v));
}

const changeEach = (change: (key: Keyframe, p: string) => void): boolean =>
  editChosen(1, (_, chosen) => chosen.forEach((p, key) => change(key, p)));

export const setSelValue = (v: number): boolean =>
  Number.isFinite(v) && changeEach((key, p) => (key.v = clampV(p, v)));

export const offsetSelValue = (dv: number): boolean =>
  Number.isFinite(dv) && dv !== 0 && changeEach((key, p) => (key.v = clampV(p, key.v + dv)));

/** Smooth is the movement of keys that name none. */
export function setKeyEase(key: Keyframe, e?: Ease | 'smooth'): void {
  if (e && e !== 'smooth') key.e = e;
  else delete key.e;
}

export const setEase = (e: Ease | 'smooth'): boolean => changeEach((key) => setKeyEase(key, e));

export const deleteSel = (): boolean =>
  editChosen(1, (clip, chosen) => {
    for (const p of new Set(chosen.values())) {
      const rest = keys(clip, p).filter((key) => !chosen.has(key));
      if (rest.length > 0) clip.kf[p] = rest;
      else KF.clear(clip, p);
    }
    select([]);
  });

const WITHOUT_ANIMATION = ['x', 'y', 'scale', 'rotation', 'opacity'];

/** A key at the playhead for all that moves. */
export function keyAll(): boolean {
  const clip = editedClip();
  if (!clip) return false;
  const t = local(clip);
  const animated = propsFor(clip).filter((p) => KF.has(clip, p));
  const properties = animated.length > 0 ? animated : WITHOUT_ANIMATION;
  return edit(() => {
    for (const p of properties) KF.set(clip, p, t, valueAt(clip, p, t));
    select(properties.map((p) => [KF.at(clip, p, t)!, p]));
  });
}

/** Takes the animation away; what is seen at the playhead stays. */
export function clearProp(p: string): boolean {
  const clip = editedClip();
  if (!clip || !KF.has(clip, p)) return false;
  return edit(() => {
    const v = valueAt(clip, p, local(clip));
    KF.clear(clip, p);
    baseSet(clip, p, v);
    select(chosenKeys(clip));
  });
}
