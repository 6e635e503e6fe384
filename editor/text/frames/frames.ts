// Frames around the picture, and hand-drawn markers that point something out.
import type { Clip } from '../../model/types';
import { draw } from './draw';
import { byId, defaults, isFrame, LIST, name, startScale } from './list';
import { _mini, _miniSpec } from './mini';
import { animated, progress, rasterAt } from './raster';

const canvas = (clip: Clip, time?: number): HTMLCanvasElement | null =>
  clip.shape ? rasterAt(clip, clip.shape, time).picture : null;

export const Frames = {
  LIST,
  byId,
  name,
  isFrame,
  defaults,
  startScale,
  animated,
  progress,
  draw,
  canvas,
  _miniSpec,
  _mini,
};
