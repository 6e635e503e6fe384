// Ready-made motions of layers, pictures that change like a film, and particles.
import type { WidgetBehaviour } from '../../../common/bridge';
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

const MOST_PARTICLES = 300;

const setting = (b: WidgetBehaviour, key: string, missing: number): number => {
  const value = b[key];
  return typeof value === 'number' ? value : missing;
};

/** For settings that can't be 0. */
const nonZero = (b: WidgetBehaviour, key: string, missing: number): number =>
  setting(b, key, missing) || missing;

/** Smooth, and the same each time. */
export const _szum = (x: number, s: number): number =>
  0.5 * Math.sin(1.7 * x + s) + 0.3 * Math.sin(3.1 * x + 2.3 * s) + 0.2 * Math.sin(5.3 * x + 0.7 * s);

export const _los = (seed: number): Random => mulberry32(seed * 2654435761);

/** `u`: seconds since the behaviour began. */
const MOTIONS: Partial<
  Record<WidgetBehaviour['type'], (place: ClipTransform, b: WidgetBehaviour, u: number) => void>
> = {
  blink(place, b, u) {
    const halves = Math.floor((2 * u) / nonZero(b, 'period', 0.5));
    if (halves % 2 === 1) place.opacity *= setting(b, 'min', 0);
  },
  pulse(place, b, u) {
    place.scale *= 1 + setting(b, 'amount', 0.1) * Math.sin((TURN * u) / nonZero(b, 'period', 1));
  },
  bounce(place, b, u) {
    const jump = Math.abs(Math.sin((Math.PI * u) / nonZero(b, 'period', 0.6)));
    place.y -= setting(b, 'height', 30) * jump * Math.exp(-setting(b, 'decay', 0) * u);
  },
  shake(place, b, u) {
    const x = u * nonZero(b, 'freq', 20);
    place.x += setting(b, 'amount', 8) * _szum(x, 1);
    place.y += setting(b, 'amount', 8) * _szum(x, 7);
    place.rotation += setting(b, 'rotate', 0) * _szum(x, 3);
  },
  spin(place, b, u) {
    place.rotation += setting(b, 'speed', 90) * u;
  },
  float(place, b, u) {
    place.y += setting(b, 'amount', 10) * Math.sin((TURN * u) / nonZero(b, 'period', 2));
  },
  throw(place, b, u) {
    place.x += setting(b, 'vx', 600) * u;
    place.y += setting(b, 'vy', -900) * u + (setting(b, 'g', 2400) * u ** 2) / 2;
    place.rotation += setting(b, 'spin', 0) * u;
    const fade = setting(b, 'fade', 0);
    if (fade) place.opacity *= Math.max(0, 1 - u / fade);
  },
};

function frameAt(b: WidgetBehaviour, u: number): string | undefined {
  const frames = b.frames ?? [];
  const last = frames.length - 1;
  const i = Math.floor(u * nonZero(b, 'fps', 12));
  return frames.at(b.loop === false ? clamp(i, 0, last) : i % frames.length);
}

function* particles(clip: Clip, b: WidgetBehaviour, u: number): Generator<Clip> {
  const life = nonZero(b, 'life', 1.2);
  if (u > life) return;
  const random = _los(nonZero(b, 'seed', 7));
  const count = clamp(nonZero(b, 'count', 30), 1, MOST_PARTICLES);
  for (let i = 0; i < count; i++) {
    const [turn, push, spin, size] = [random(), random(), random(), random()];
    const angle = radians(setting(b, 'angle', -90) + (turn - 0.5) * setting(b, 'spread', 360));
    const way = setting(b, 'speed', 600) * (0.4 + 0.6 * push) * u;
    const place = { ...clip.transform };
    place.x += Math.cos(angle) * way;
    place.y += Math.sin(angle) * way + (setting(b, 'gravity', 1200) * u ** 2) / 2;
    place.rotation += (spin - 0.5) * 2 * setting(b, 'spinMax', 720) * u;
    place.scale *= setting(b, 'size', 0.4) * (0.6 + 0.8 * size);
    if (b.fade !== false) place.opacity *= Math.max(0, 1 - u / life);
    yield { ...clip, transform: place };
  }
}

/** Moves the clip as it is `lt` seconds after the layer came, and answers its particles. */
export function behave(clip: Clip, behaviours: WidgetBehaviour[], lt: number, work: Work): Clip[] {
  const copies: Clip[] = [];
  for (const b of behaviours) {
    const u = lt - setting(b, 'from', 0);
    if (u < 0 || lt > setting(b, 'to', Infinity)) continue;
    MOTIONS[b.type]?.(clip.transform, b, u);
    if (b.type === 'sprite') work.picture = frameAt(b, u) ?? work.picture;
    if (b.type !== 'particles') continue;
    copies.push(...particles(clip, b, u));
    work.isReplaced ||= b.keep !== true;
  }
  return copies;
}
