// Ready-made motions of layers, pictures that change like a film, and particles.
import type { WidgetBehaviour } from '../../../common/bridge';
import { BEHAVIOURS } from '../../../common/plugins/behaviours';
import { clamp, radians, TURN } from '../../base/values/numbers';
import { mulberry32, type Random } from '../../base/values/random';
import type { Clip, ClipTransform } from '../../model/types';
import type { LibraryPicture } from './types';

/** What steps besides its clip change of a layer. */
export interface Work {
  /** Path in the package, or a picture of the media library. */
  picture?: string | LibraryPicture;
  isVisible: boolean;
  /** Particles stand in for the layer itself. */
  isReplaced: boolean;
}

/**
 * Holds for one behaviour of one layer; several of them add up.
 */
const MOST_PARTICLES = 300;

const usual = (b: WidgetBehaviour, key: string): number => BEHAVIOURS[b.type][key] as number;

/**
 * A value that isn't a number, such as a text or null, counts as missing.
 */
const setting = (b: WidgetBehaviour, key: string, missing = usual(b, key)): number => {
  const value = b[key];
  return typeof value === 'number' ? value : missing;
};

/** For settings that can't be 0. */
const nonZero = (b: WidgetBehaviour, key: string): number => setting(b, key) || usual(b, key);

/** Noise, smooth and the same each time. */
export const _szum = (x: number, s: number): number =>
  0.5 * Math.sin(1.7 * x + s) + 0.3 * Math.sin(3.1 * x + 2.3 * s) + 0.2 * Math.sin(5.3 * x + 0.7 * s);

/**
 * The same seed gives the same row of numbers, which keeps particles steady from one drawing to
 * the next.
 */
export const _los = (seed: number): Random => mulberry32(seed * 2654435761);

/** `u`: seconds since the behaviour began. */
const MOTIONS: Partial<
  Record<WidgetBehaviour['type'], (place: ClipTransform, b: WidgetBehaviour, u: number) => void>
> = {
  blink(place, b, u) {
    // With a period of 1, u = 0.4 gives 0 and stays bright, 0.5 gives 1 and is dimmed, and 1 gives
    // 2 and is bright again.
    const halves = Math.floor((2 * u) / nonZero(b, 'period'));
    if (halves % 2 === 1) place.opacity *= setting(b, 'min');
  },
  pulse(place, b, u) {
    place.scale *= 1 + setting(b, 'amount') * Math.sin((TURN * u) / nonZero(b, 'period'));
  },
  bounce(place, b, u) {
    // The absolute value turns each half wave into a jump, so one period is one jump from the
    // ground and back.
    const jump = Math.abs(Math.sin((Math.PI * u) / nonZero(b, 'period')));
    place.y -= setting(b, 'height') * jump * Math.exp(-setting(b, 'decay') * u);
  },
  shake(place, b, u) {
    // Different second arguments keep x, y and rotation from moving alike. The noise isn't 0 at u
    // = 0, so the layer is off its place at once.
    const x = u * nonZero(b, 'freq');
    place.x += setting(b, 'amount') * _szum(x, 1);
    place.y += setting(b, 'amount') * _szum(x, 7);
    place.rotation += setting(b, 'rotate') * _szum(x, 3);
  },
  spin(place, b, u) {
    place.rotation += setting(b, 'speed') * u;
  },
  float(place, b, u) {
    place.y += setting(b, 'amount') * Math.sin((TURN * u) / nonZero(b, 'period'));
  },
  throw(place, b, u) {
    place.x += setting(b, 'vx') * u;
    place.y += setting(b, 'vy') * u + (setting(b, 'g') * u ** 2) / 2;
    place.rotation += setting(b, 'spin') * u;
    // A fade of 0 means none, which also avoids dividing by it.
    const fade = setting(b, 'fade');
    if (fade) place.opacity *= Math.max(0, 1 - u / fade);
  },
};

function frameAt(b: WidgetBehaviour, u: number): string | undefined {
  const frames = b.frames ?? [];
  const last = frames.length - 1;
  const i = Math.floor(u * nonZero(b, 'fps'));
  // With 4 frames at 10 per second, u = 0.5 gives i = 5: a loop shows frame 1, otherwise frame 3
  // stays. Without frames the answer is undefined and the caller keeps its picture.
  return frames.at(b.loop === false ? clamp(i, 0, last) : i % frames.length);
}

function* particles(clip: Clip, b: WidgetBehaviour, u: number): Generator<Clip> {
  const life = nonZero(b, 'life');
  if (u > life) return;
  const random = _los(nonZero(b, 'seed'));
  const count = clamp(nonZero(b, 'count'), 1, MOST_PARTICLES);
  for (let i = 0; i < count; i++) {
    // Four numbers are drawn for each particle in a fixed order. One more or another order would
    // change all that follow.
    const [turn, push, spin, size] = [random(), random(), random(), random()];
    const angle = radians(setting(b, 'angle') + (turn - 0.5) * setting(b, 'spread'));
    const way = setting(b, 'speed') * (0.4 + 0.6 * push) * u;
    const place = { ...clip.transform };
    place.x += Math.cos(angle) * way;
    place.y += Math.sin(angle) * way + (setting(b, 'gravity') * u ** 2) / 2;
    place.rotation += (spin - 0.5) * 2 * setting(b, 'spinMax') * u;
    place.scale *= setting(b, 'size') * (0.6 + 0.8 * size);
    if (b.fade !== false) place.opacity *= Math.max(0, 1 - u / life);
    yield { ...clip, transform: place };
  }
}

/** Moves the clip as it is `lt` seconds after the layer came, and answers its particles. */
export function behave(clip: Clip, behaviours: WidgetBehaviour[], lt: number, work: Work): Clip[] {
  const copies: Clip[] = [];
  for (const b of behaviours) {
    // Both limits count from the layer's arrival, and after "to" the motion is gone rather than
    // held.
    const u = lt - setting(b, 'from', 0);
    if (u < 0 || lt > setting(b, 'to', Infinity)) continue;
    MOTIONS[b.type]?.(clip.transform, b, u);
    if (b.type === 'sprite') work.picture = frameAt(b, u) ?? work.picture;
    if (b.type !== 'particles') continue;
    // The copies start from where earlier behaviours in the list have put the clip; later ones
    // don't move them.
    copies.push(...particles(clip, b, u));
    // Set even when the particles' life is over, so the layer doesn't come back after the burst.
    work.isReplaced ||= b.keep !== true;
  }
  return copies;
}
