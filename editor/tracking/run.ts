// One run of the tracker: follows the marked object, writes keyframes, and tells how sure they are.
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { longJob } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import type { PickRect } from '../canvas/types';
import { Media } from '../media/media';
import { endOf } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import type { Film } from './film-place';
import { markIn, reducedSize } from './mark';
import { followBothWays, startIn, type Stretch } from './search';
import { state } from './state';
import type { Sample } from './types';
import { writeKeys } from './write-keys';

/** Seconds. */
const SHORTEST = 0.2;
/** Pixels of the film within which an object counts as standing. */
const STANDING = 6;
/** Percent. */
const MOST_WEAK = 25;

export function cancel(): void {
  state._cancel = true;
}

/** When both are there. */
function commonTime(follower: Clip, { clip, parent = clip }: Film): Stretch {
  const clips = [follower, clip, parent];
  return { from: Math.max(...clips.map(({ start }) => start)), to: Math.min(...clips.map(endOf)) };
}

/** The user may have taken the follower away, or opened another project. */
export async function run(follower: Clip, film: Film, rect: PickRect, rot: number): Promise<void> {
  const { project } = S;
  state._cancel = false;
  Playback.pause();
  if (film.media.missing) return U.toast(I18N.t('tracking.noVideoElement'), true);
  const stretch = commonTime(follower, film);
  if (stretch.to - stretch.from < SHORTEST - 1e-6) return U.toast(I18N.t('tracking.clipsDontOverlap'), true);

  const t = startIn(stretch, S.playhead);
  const marked = markIn(film, rect, rot, t);
  const isGone = (): boolean => S.project !== project || !S.findClip(follower.id);
  U.toast(I18N.t('tracking.tracking'));
  const found = await longJob({ title: I18N.t('progress.tracking') }, ({ signal, set }) => {
    signal.addEventListener('abort', cancel);
    const isOver = (): boolean => state._cancel || isGone();
    return followBothWays(film, marked, t, stretch, isOver, (done, all) => set((100 * done) / all));
  });
  await Media.exportEnded();
  if (S.project !== project) return;
  const clip = S.findClip(follower.id)?.clip;
  if (!clip) return U.toast(I18N.t('tracking.followerGone'), true);

  const start: Sample = { t, cx: marked.x, cy: marked.y, scale: 1, isWeak: false };
  const samples = [...found.before, start, ...found.after];
  writeKeys(clip, film, samples, start);
  redraw('timeline', 'panel');
  Playback.seek(t);
  U.toast(...summary(film, samples));
}

/** What the user is told; whether it is a warning. */
function summary(film: Film, samples: Sample[]): [text: string, isWarning: boolean] {
  const span = (values: number[]): number => Math.max(...values) - Math.min(...values);
  const way = Math.hypot(span(samples.map(({ cx }) => cx)), span(samples.map(({ cy }) => cy)));
  const n = samples.length - 1;
  const pct = Math.round((100 * samples.filter(({ isWeak }) => isWeak).length) / Math.max(1, n));
  if (state._cancel) return [I18N.t('tracking.cancelled'), false];
  if ((way * film.w) / reducedSize(film).width < STANDING) return [I18N.t('tracking.doneStatic'), true];
  if (pct >= MOST_WEAK) return [I18N.t('tracking.doneWeak', { n, pct }), true];
  return [I18N.t('tracking.done', { n }), false];
}
