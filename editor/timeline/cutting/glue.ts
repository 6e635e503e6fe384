// Makes one clip again of pieces that lie side by side.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { joinedPlaces, keepPlaces } from '../../model/clips/hidden-places';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, Keyframe } from '../../model/types';
import { Playback } from '../../playback/playback';
import { _groupMembers } from '../edits/groups';
import { begunAt } from '../placing/following';
import { keysUntil } from './cut';
import { _gluePlan } from './glue-plan';
import { passFollowers, removeClip } from '../placing/track-clips';

/** The last key of a piece and the first of the next are a pair within these seconds. */
const PAIR_DISTANCE = 0.002;

const sameValue = (a: number, b: number): boolean => Math.abs(a - b) < 1e-6;

/** Keys that a trim has left behind the piece's end would come among those of the next. */
function keysWithin(piece: Clip, property: string): Keyframe[] {
  const keys = piece.kf[property] ?? [];
  const { duration } = piece;
  if (!keys.some(({ t }) => t > duration + PAIR_DISTANCE)) return keys;
  return keysUntil(keys, duration, KF.value(piece, property, duration, 0));
}

/** Joins the pieces' keys of one property; of a pair the second key stays, unless both are only the trace of a cut. */
function glueKeys(pieces: Clip[], property: string): Keyframe[] {
  let joined: Keyframe[] = [];
  const traces = new Set<Keyframe>();
  let offset = 0;
  for (const piece of pieces) {
    const keys = piece === pieces.at(-1) ? (piece.kf[property] ?? []) : keysWithin(piece, property);
    const next = keys.map((key) => ({ ...key, t: key.t + offset }));
    const [a, b] = [joined.at(-1), next[0]];
    if (a && b && b.t - a.t <= PAIR_DISTANCE) {
      joined.pop();
      if (sameValue(a.v, b.v) && !a.e && b.e === joined.at(-1)?.e) traces.add(b);
    }
    joined.push(...next);
    offset += piece.duration;
  }

  // A cut on one of the user's keys looks the same, but there the movement needs the key. Each key that goes
  // may free another, since a piece may have been cut again.
  const isNeedless = (key: Keyframe): boolean => {
    const others = joined.filter((other) => other !== key);
    const clip = { ...pieces[0], kf: { [property]: others } };
    return others.length > 0 && sameValue(KF.value(clip, property, key.t, Number.NaN), key.v);
  };
  for (let key = [...traces].find(isNeedless); key; key = [...traces].find(isNeedless)) {
    const gone = key;
    traces.delete(gone);
    joined = joined.filter((other) => other !== gone);
  }
  return joined;
}

/** The first clip takes in those that follow it; the caller holds the edit and takes them off their track. */
export function _glueInto(first: Clip, ...rest: Clip[]): void {
  const pieces = [first, ...rest.map((clip) => begunAt(clip, first.start))];
  const properties = new Set(pieces.flatMap(({ kf }) => Object.keys(kf)));
  const lists = [...properties].map((property) => [property, glueKeys(pieces, property)] as const);
  first.kf = Object.fromEntries(lists.filter(([, keys]) => keys.length > 0));

  const { transition, animOut, audio, videoFade } = pieces.at(-1)!;
  keepPlaces(first, joinedPlaces(pieces));
  first.duration = pieces.reduce((sum, { duration }) => sum + duration, 0);
  Object.assign(first, { transition, animOut });
  first.audio.fadeOut = audio.fadeOut;
  first.videoFade.out = videoFade.out;
}

export async function glueSelected(): Promise<void> {
  let plan = _gluePlan();
  if (plan.roznice.length > 0) {
    const lista = plan.roznice.map((difference) => `• ${I18N.t(difference)}`).join('\n');
    const message = I18N.t('tl.glueAsk', { lista });
    if (!(await U.ask(message, I18N.t('tl.glueAskYes'), I18N.t('tl.glueAskNo')))) return;
    // Something that was running may have changed the film behind the question.
    plan = _gluePlan();
  }
  if (plan.ciec === 0) return U.toast(I18N.t('tl.glueNone'));

  S.beginChange();
  const glued = plan.lancuchy.map(({ track, czesci: [first, ...rest] }) => {
    _glueInto(first, ...rest);
    for (const clip of rest) {
      removeClip({ clip, track });
      passFollowers(clip, first);
      // The cut had divided it.
      if (first.groupId)
        for (const member of _groupMembers(clip.groupId)) member.clip.groupId = first.groupId;
    }
    return first.id;
  });
  S.commitAfter();
  glued.forEach(Playback.invalidateClip);
  S.select(glued);
  U.toast(I18N.t('tl.glued', { n: plan.ciec }));
}
