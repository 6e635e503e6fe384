// How objects turn about their upright axis over time, and the rows of the panel for it.
import { radians } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import { degrees } from '../../../panels/tabs/formats';
import { TEASE } from '../../../preview/transitions/tools/easing';
import { optionsOf, rebuilds } from '../panel/rows';
import { sharedFields } from '../panel/shared-fields';
import type { WidgetClip } from '../types';

const ROT_MODES = ['spin', 'swing', 'flip', 'still'] as const;

export interface Turning {
  /** One of `ROT_MODES`. */
  rot: string;
  /** Turns or swings per second; below 0 the other way. */
  speed: number;
  /** Degrees to each side. */
  swingAmp: number;
  /** Seconds. */
  flipEvery: number;
  /** At the start, in degrees. */
  angle: number;
}

/** Seconds that a half turn takes at the most, and how far it overshoots. */
const FLIP = 0.7;
const OVERSHOOT = 1.4;

/** Radians, `tl` seconds after the clip's start. A still sample stands at `sample` degrees. */
export function angleAt(w: Turning, tl: number | undefined, sample: number): number {
  if (tl === undefined) return radians(sample);
  const start = radians(w.angle);
  if (w.rot === 'still') return start;
  if (w.rot === 'swing') return start + radians(w.swingAmp || 35) * Math.sin(2 * Math.PI * w.speed * tl);
  if (w.rot !== 'flip') return start + 2 * Math.PI * w.speed * tl;
  const every = Math.max(0.3, w.flipEvery || 1.5);
  const flips = Math.floor(tl / every);
  const way = Math.min(1, (tl - flips * every) / Math.min(every, FLIP));
  return start + Math.PI * (flips + TEASE.outBack(way, OVERSHOOT));
}

const fields = sharedFields<Turning>();

export function rotProps(section: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  rebuilds(fields.choice(section, clip, 'w3d.rot', optionsOf('w3d.rot', ROT_MODES), 'rot'));
  const rot = fields.valueOf(clip, 'rot');
  const perSecond = (speed: number): string => `${speed.toFixed(2)} ${t('w3d.perSec')}`;
  if (rot === 'flip')
    fields.number(section, clip, 'w3d.flipEvery', [0.3, 6, 0.1], 'flipEvery', (s) => `${s.toFixed(1)} s`);
  else if (rot !== 'still')
    fields.number(
      section,
      clip,
      rot === 'swing' ? 'w3d.swingSpeed' : 'w3d.speed',
      [-3, 3, 0.05],
      'speed',
      perSecond,
    );
  if (rot === 'swing')
    fields.number(section, clip, 'w3d.swingAmp', [5, 90, 1], 'swingAmp', (angle) => `±${degrees(angle)}`);
  fields.number(section, clip, 'w3d.angle', [-180, 180, 1], 'angle', degrees);
}
