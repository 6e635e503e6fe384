// One run of the tracker: follows the marked object, writes keyframes, and tells how sure they are.
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { deepClone } from '../base/values/deep-clone';
import { fmtTime } from '../base/values/time-texts';
import { longJob } from '../base/window/long-job';
import { I18N } from '../i18n/i18n';
import type { PickRect } from '../canvas/types';
import { Media } from '../media/media';
import { endOf } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { Playback } from '../playback/playback';
import { Preview } from '../preview/preview';
import { type Pieces, watchCuts } from '../timeline/placing/pieces';
import { startIn } from './looks';
import { lostTimes } from './lost';
import { markIn, reducedSize } from './mark';
import { piecesOf, type Stretch } from './pieces';
import { followBothWays } from './search';
import { shownNow } from './shown-now';
import { state } from './state';
import type { Film, Sample } from './types';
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

/** The user may cut the follower and the film meanwhile, take them away, or open another project. */
export async function run(follower: Clip, film: Film, rect: PickRect, rot: number): Promise<void> {
  const { project } = S;
  state._cancel = false;
  Playback.pause();
  if (film.media.missing) return U.toast(I18N.t('tracking.noVideoElement'), true);
  const pieces = piecesOf(follower, film);
  const home = pieces.find((piece) => piece.film.clip.id === film.clip.id);
  const length = pieces.reduce((sum, { from, to }) => sum + to - from, 0);
  if (!home || length < SHORTEST - 1e-6) return U.toast(I18N.t('tracking.clipsDontOverlap'), true);

  const t = startIn(home, S.playhead);
  const marked = markIn(film, rect, rot, t);
  const [was, place] = [deepClone(follower), Preview.transformAt(follower, t)];
  const followers = onTracks([follower]);
  const films = onTracks(pieces.map(({ film: { clip, parent = clip } }) => parent));
  const isGone = (): boolean => S.project !== project || followers().size === 0;
  U.toast(I18N.t('tracking.tracking'));
  const search = longJob({ title: I18N.t('progress.tracking') }, ({ signal, set }) => {
    signal.addEventListener('abort', cancel);
    const isOver = (): boolean => state._cancel || isGone();
    return followBothWays(pieces, home, marked, t, isOver, (done, all) => set((100 * done) / all));
  });
  const found = await Media.beforeEdit(search);
  if (!found) return;
  const begin: Sample = { film: home.film, t, cx: marked.x, cy: marked.y, scale: 1, isWeak: false };
  const samples = shownNow([...found.before, begin, ...found.after], films());
  const clips = [...followers().keys()];
  if (clips.length === 0 || samples.length === 0) return U.toast(I18N.t('tracking.followerGone'), true);

  const [start = begin] = shownNow([begin], films());
  // The user sees what becomes of the clip.
  Playback.seek(start.t);
  writeKeys({ was, place, clips }, samples, start, state._cancel);
  redraw('timeline', 'panel');
  const lost = state._cancel ? [] : lostNow(clips, samples);
  if (lost.length > 0) Playback.seek(lost[0].from);
  U.toast(...summary(was, samples, lost));
}

/** As `watchCuts`, without detached sounds and what lies in compound clips: there it has other times. */
function onTracks(clips: Clip[]): Pieces {
  const pieces = watchCuts(clips);
  return () => new Map([...pieces()].filter(([{ id, audioOnly }]) => !audioOnly && S.findClip(id)));
}

/** `clips` are the pieces of the follower; those of the film may lie on several tracks by now. */
function lostNow(clips: Clip[], samples: Sample[]): Stretch[] {
  const start = Math.min(...clips.map((clip) => clip.start));
  const whole = { start, duration: Math.max(...clips.map(endOf)) - start };
  const trackOf = ({ clip, parent = clip }: Film) => S.findClip(parent.id)?.track;
  const films = new Map(samples.map(({ film }) => [trackOf(film), film]));
  const pieces = [...films.values()]
    .flatMap((film) => piecesOf(whole, film))
    .toSorted((a, b) => a.from - b.from);
  const lost = pieces.length > 0 ? lostTimes(whole, pieces, samples) : [];
  return lost.filter(({ from, to }) => clips.some((clip) => S.overlaps(from, to, clip)));
}

/** The first times of more; a notice has no room for all. */
const MOST_TIMES = 3;

function listed(lost: Stretch[]): string {
  const times = lost.slice(0, MOST_TIMES).map(({ from, to }) => `${fmtTime(from)}–${fmtTime(to)}`);
  return times.join(', ') + (lost.length > MOST_TIMES ? ' …' : '');
}

/** What the user is told; whether it is a warning. */
function summary(clip: Clip, samples: Sample[], lost: Stretch[]): [text: string, isWarning: boolean] {
  const span = (values: number[]): number => Math.max(...values) - Math.min(...values);
  const way = Math.hypot(span(samples.map(({ cx }) => cx)), span(samples.map(({ cy }) => cy)));
  const n = samples.length - 1;
  const pct = Math.round((100 * samples.filter(({ isWeak }) => isWeak).length) / Math.max(1, n));
  if (state._cancel) return [I18N.t('tracking.cancelled'), false];
  if (lost.length > 0) {
    const isCensor = clip.type === 'censor';
    return [I18N.t(isCensor ? 'tracking.uncovered' : 'tracking.lost', { times: listed(lost) }), true];
  }
  const { film } = samples[0];
  if ((way * film.w) / reducedSize(film).width < STANDING) return [I18N.t('tracking.doneStatic'), true];
  if (pct >= MOST_WEAK) return [I18N.t('tracking.doneWeak', { n, pct }), true];
  return [I18N.t('tracking.done', { n }), false];
}
