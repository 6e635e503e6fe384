// The drawing kit of all charts. Lengths are px around the middle of the card.
import { clamp } from '../../../base/values/numbers';
import { _rr } from '../../core/parts';
import type { ChartSettings } from '../settings';
import { frame } from './card';
import { glow, light } from './colours';
import { fillImg, icon, img, imgMode } from './pictures';
import { texQuads } from './textures';
import { cut, measure, measureNumber, name, nameHeight, number, sizeOfNames, text } from './text';

/** How many bars, lines or slices are shown. */
const topN = (w: ChartSettings, count: number): number =>
  clamp(Math.round(w.topN || 10), 1, Math.min(40, count));

export const G = {
  rr: _rr,
  light,
  glow,
  measure,
  measureNumber,
  sizeOfNames,
  text,
  number,
  cut,
  name,
  nameHeight,
  frame,
  topN,
  img,
  imgMode,
  icon,
  fillImg,
  texQuads,
};
