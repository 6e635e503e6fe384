// What a speedometer measured from the start of a trip widget on, added up in small steps.
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { lastFew } from '../core/last-few';
import type { WidgetClip } from '../core/types';
import { readingOf } from '../speedometer/settings';
import { _targetAt, playingClips, secondIn } from '../speedometer/values/film-clips';
import { speedos } from '../speedometer/values/speedos';
import { valueAt } from '../speedometer/values/value-at';
import { unitsOf, type Units } from './settings';

/** A value for each step from the clip's start on; what is added up counts until there. */
export interface TripTable {
  /** Seconds. */
  step: number;
  n: number;
  dist: Float64Array;
  /** Seconds of the recording: all of them, and those on the move. */
  tall: Float64Array;
  tmove: Float64Array;
  vmax: Float32Array;
  /** NaN where none was read. */
  val: Float32Array;
  hasValues: boolean;
  top: number;
  units: Units;
}

/** In the speedometer's own unit; less is standing. */
const MOVING_MIN = 2;

const SHORTEST_STEP = 0.1;
const MOST_STEPS = 12_000;

/** One that ends or begins less than a second away still counts. */
const NEAR = -1;

/** The one that was chosen, else the one that shares the most time. */
export function source(clip: Clip, srcId: string): WidgetClip | undefined {
  const all = speedos();
  const chosen = srcId && all.find(({ id }) => id === srcId);
  if (chosen) return chosen;
  let [best, most]: [WidgetClip | undefined, number] = [undefined, NEAR];
  for (const speedo of all) {
    const shared = Math.min(endOf(speedo), endOf(clip)) - Math.max(speedo.start, clip.start);
    if (shared > most) [best, most] = [speedo, shared];
  }
  return best;
}

/** How fast the recording passes at each moment, by the film from which the speed was read. */
function pace(speedo: WidgetClip): (time: number) => number {
  const read = readingOf(speedo.text.widget);
  if (speedo.text.widget.source === 'manual' || !read) return () => 1;
  return (time) => {
    const film = _targetAt(read, time);
    return film && !film.freeze ? film.speed || 1 : 0;
  };
}

/** A speedometer that hasn't been read yet knows no speed; it doesn't stand at 0. */
export const knowsSpeed = ({ text: { widget } }: WidgetClip): boolean =>
  widget.source === 'manual' ||
  Boolean(readingOf(widget)?.segs.some(({ v }) => v.some((one) => one !== null)));

function speedIn(speedo: WidgetClip): (time: number) => number {
  if (!knowsSpeed(speedo)) return () => Number.NaN;
  return (time) => {
    const value = valueAt(speedo, time);
    return value === null || !Number.isFinite(value) ? Number.NaN : Math.max(0, value);
  };
}

function build(clip: Clip, speedo: WidgetClip): TripTable {
  const step = Math.max(SHORTEST_STEP, clip.duration / MOST_STEPS);
  const n = Math.max(2, Math.ceil(clip.duration / step) + 1);
  const units = unitsOf(speedo.text.widget.unit);
  const [dist, tall, tmove] = [new Float64Array(n), new Float64Array(n), new Float64Array(n)];
  const [vmax, val] = [new Float32Array(n), new Float32Array(n)];
  const [rate, speed] = [pace(speedo), speedIn(speedo)];
  let top = 0;
  let hasValues = false;
  for (let i = 0; i < n; i++) {
    const tl = Math.min(clip.duration, i * step);
    const v = speed(clip.start + tl);
    val[i] = v;
    if (!Number.isNaN(v)) {
      hasValues = true;
      top = Math.max(top, v);
    }
    vmax[i] = top;
    if (i === 0) continue;
    const passed = tl - Math.min(clip.duration, (i - 1) * step);
    const recorded = passed * rate(clip.start + tl - passed / 2);
    const known = [val[i - 1], v].filter((one) => !Number.isNaN(one));
    const mean = known.length > 0 ? known.reduce((sum, one) => sum + one, 0) / known.length : 0;
    dist[i] = dist[i - 1] + mean * recorded * units.f;
    tall[i] = tall[i - 1] + recorded;
    tmove[i] = tmove[i - 1] + (mean > MOVING_MIN ? recorded : 0);
  }
  return { step, n, dist, tall, tmove, vmax, val, hasValues, top, units };
}

/** What the table is made from. Readings are replaced as a whole, so their list stands for its values. */
function madeFrom(clip: Clip, speedo: WidgetClip): unknown[] {
  const { source: from, smooth, manual, unit } = speedo.text.widget;
  const read = from === 'manual' ? null : readingOf(speedo.text.widget);
  const speeds = read?.segs.length
    ? [
        read.mediaId,
        read.variant,
        S.project.tracks.map(({ hidden }) => hidden),
        playingClips(read).map(({ clip: film, from: start, to }) => [
          start,
          to,
          secondIn(read, film, start),
          secondIn(read, film, to),
        ]),
      ]
    : [speedo.kf?.gauge, speedo.start];
  const settings = [clip.start, clip.duration, speedo.id, from, smooth, manual, unit, speeds];
  return [JSON.stringify(settings), read?.segs];
}

const MOST_KEPT = 40;
const tableOf = lastFew(MOST_KEPT, build, madeFrom);

/** Undefined without a speedometer. */
export function table(clip: Clip, srcId: string): TripTable | undefined {
  const speedo = source(clip, srcId);
  return speedo && tableOf(clip, speedo);
}
