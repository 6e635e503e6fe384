// The camera's way from bar to bar, and what is revealed on it.
import { clamp } from '../../../base/values/numbers';
import type { Clip } from '../../../model/types';
import { paced, stretchOf } from '../../core/times';
import { textScale } from '../kit/card';
import { G } from '../kit/g';
import type { ChartSettings } from '../settings';
import { poz, type TourPlan } from './plan';

/** What the camera looks at, from how far away, and from which side in degrees. */
export interface CameraPose {
  x: number;
  y: number;
  dist: number;
  yaw: number;
}

/** All lists are in the order of the tour, with numbers from 0 to 1. */
interface TourState {
  cam: CameraPose;
  /** How far each bar has taken its colour. */
  reveal: number[];
  /** How much of its value is counted. */
  count: number[];
  /** How much the camera is about it. */
  focus: number[];
  /** Seconds from the start of the chart. */
  t: number;
}

/** So that a part of the scene fits into the card; 0.8 units away it would fill three quarters of its height. */
const farEnough = (width: number, height: number, CW: number, CH: number): number =>
  Math.max(height / 0.8, (width * CH) / CW);

/** Units that icons need above the bars. */
const iconRoom = (w: ChartSettings): number =>
  G.imgMode(w) === 'icon' && Object.keys(w.images).length > 0 ? 0.65 * textScale(w) : 0;

/** Before one bar, by turns from the left and from the right. */
export function shot(
  w: ChartSettings,
  { items, n }: TourPlan,
  i: number,
  CW: number,
  CH: number,
): CameraPose {
  const { h } = items[i];
  const close = clamp(w.close, 0.4, 3);
  const yaw = w.yaw + clamp(w.yawSwing, 0, 45) * (i % 2 ? 1 : -1);
  if (poz(w)) {
    const dist = farEnough((1.1 * h + 1.9) * close, 2.2 * close, CW, CH);
    return { x: 0.5 * h + 0.1, y: n - 0.5 - i, dist, yaw: 0.6 * yaw };
  }
  const icon = iconRoom(w);
  const dist = farEnough(2.2 * close, (1.1 * h + 0.95 + icon) * close, CW, CH);
  return { x: i, y: 0.5 * h + 0.15 + icon / 2, dist, yaw };
}

/** Before all of them. */
function overview(w: ChartSettings, { Hm, n }: TourPlan, CW: number, CH: number): CameraPose {
  const { yaw } = w;
  if (poz(w)) {
    const dist = Math.max((n + 0.6) / 0.9, ((1.12 * Hm + 2.4) * CH) / CW / 0.92);
    return { x: 0.5 * Hm - 0.2, y: n / 2 - 0.05, dist, yaw };
  }
  return { x: (n - 1) / 2, y: 0.42 * Hm, dist: 1.02 * farEnough(n + 1.2, 1.3 * Hm + 1.2, CW, CH), yaw };
}

/** `u` of the way from a to b; on it the camera steps back by a share of `pull`. */
function mix(a: CameraPose, b: CameraPose, u: number, pull: number): CameraPose {
  const share = paced(u, 'smooth');
  const between = (from: number, to: number): number => from + (to - from) * share;
  return {
    x: between(a.x, b.x),
    y: between(a.y, b.y),
    dist: Math.exp(between(Math.log(a.dist), Math.log(b.dist))) * (1 + pull * Math.sin(Math.PI * u)),
    yaw: between(a.yaw, b.yaw),
  };
}

/** Seconds in which a bar takes its colour, and in which its value is counted at the most. */
const REVEAL = 0.45;
const COUNT = 0.9;
/** Share of a stop after which the value is there. */
const COUNTED = 0.7;

/** Without a time a still picture is drawn, from well within the tour. */
const STILL = 0.6;

/** Share of the way at whose start the texts of the last bar go, and at whose end those of the next one come. */
const HANDOVER = 0.4;

export function state(
  w: ChartSettings,
  plan: TourPlan,
  clip: Pick<Clip, 'duration'> | undefined,
  tl: number | undefined,
  CW: number,
  CH: number,
): TourState {
  const { n, items } = plan;
  const [from, to] = clip ? stretchOf(clip, w) : [0, 12];
  const length = Math.max(0.5, to - from);
  const intro = w.tourStart === 'first' ? 0 : Math.min(clamp(w.intro, 0, 6), 0.25 * length);
  const hold = Math.min(clamp(w.hold, 0, 10), 0.25 * length);
  const segment = Math.max(0.05, (length - intro - hold) / n);
  const travel = segment * clamp(w.travel, 0.1, 0.9);
  const end = intro + n * segment;
  const t = clip && tl !== undefined ? tl - from : intro + (Math.floor(STILL * n) + 0.75) * segment;
  const arrival = (i: number): number => (i === 0 && intro === 0 ? 0 : intro + i * segment + travel);

  const pose = (i: number): CameraPose => (i < 0 ? overview(w, plan, CW, CH) : shot(w, plan, i, CW, CH));
  /** It comes a little nearer, and turns. */
  function stopAt(i: number, nearest: number): CameraPose {
    const { dist, yaw, ...at } = pose(i);
    const since = t - arrival(i);
    const turned = since * clamp(w.drift, -20, 20) * (i % 2 ? -1 : 1);
    return { ...at, dist: dist * (1 - Math.min(nearest, 0.02 * since)), yaw: yaw + turned };
  }

  const isOver = t >= end;
  const goesBack = isOver && w.tourEnd === 'overview';
  const at = Math.min(n - 1, Math.floor((t - intro) / segment));
  const way = at < 0 ? 0 : clamp(1 - (arrival(at) - t) / travel, 0, 1);

  function camera(): CameraPose {
    if (at < 0) return pose(-1);
    if (goesBack) {
      const back = Math.max(0.3, Math.min(1.6, 0.6 * hold));
      return mix(pose(at), pose(-1), Math.min(1, (t - end) / back), 0);
    }
    return way < 1 ? mix(pose(at - 1), pose(at), way, 0.35) : stopAt(at, isOver ? 0.12 : 0.08);
  }
  function focusOf(i: number): number {
    if (i === at) return clamp((way - 1) / HANDOVER + 1, 0, 1);
    return i === at - 1 ? clamp(1 - way / HANDOVER, 0, 1) : 0;
  }
  /** How much is done of what takes so many seconds from the camera's arrival. */
  const since = (i: number, seconds: number): number =>
    goesBack ? 1 : clamp((t - arrival(i)) / seconds, 0, 1);
  const counting = Math.min(COUNT, COUNTED * (segment - travel));
  return {
    cam: camera(),
    reveal: items.map((_, i) => since(i, REVEAL)),
    count: items.map((_, i) => paced(since(i, counting), 'out')),
    focus: items.map((_, i) => focusOf(i)),
    t,
  };
}
