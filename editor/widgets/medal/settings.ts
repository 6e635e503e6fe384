// What a medal can be set to.
import { readColour } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { readSettings } from '../core/kinds';
import { light } from '../core/parts';
import type { WidgetSettings } from '../core/types';

export const METALS: Record<string, string> = {
  gold: '#d9a521',
  silver: '#b9c0c8',
  bronze: '#b0703a',
  copper: '#c46a3c',
  black: '#2a2d33',
};

export const medalDefaults = () => ({
  /** Ids of library pictures; without one of its own the back shows that of the front. */
  imgFront: null as string | null,
  imgBack: null as string | null,
  fit: 'cover',
  rot: 'spin',
  speed: 0.5,
  swingAmp: 35,
  flipEvery: 1.5,
  angle: 0,
  /** Degrees, to the right. */
  tilt: 0,
  /** One of `METALS`, or "custom". */
  metal: 'gold',
  metalColor: '#d9a521',
  /** px */
  radius: 220,
  /** Shares of the radius. */
  thick: 0.12,
  bevel: 0.09,
  gloss: 0.6,
  shadeK: 0.55,
  reeded: true,
  shadow: true,
  glow: false,
  /** Empty: that of the metal. */
  glowColor: '#ffe9a8',
});
export type Medal = ReturnType<typeof medalDefaults>;

export function readMedal(stored: WidgetSettings): Medal {
  const missing = medalDefaults();
  const w = readSettings(missing, stored);
  const own = readColour(w.metalColor, missing.metalColor);
  const listed = Object.hasOwn(METALS, w.metal) ? METALS[w.metal] : METALS.gold;
  const metalColor = w.metal === 'custom' ? own : listed;
  return {
    ...w,
    metalColor,
    radius: clamp(w.radius || missing.radius, 30, 1000),
    thick: clamp(w.thick || missing.thick, 0.01, 0.5),
    bevel: clamp(w.bevel, 0, 0.3),
    gloss: clamp(w.gloss, 0, 1.5),
    shadeK: clamp(w.shadeK, 0, 1),
    glowColor: readColour(w.glowColor, light(metalColor, 0.4)),
  };
}
