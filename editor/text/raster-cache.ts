// Keeps the pictures of shapes and frames: each is drawn once, not for every frame of the film.
import { contents, type MadePicture } from '../preview/kinds';
import type { Ctx } from '../preview/types';

interface Raster extends MadePicture {
  /** All that the picture depends on. */
  key: string;
  picture: HTMLCanvasElement;
}

const MOST = 120;
const MOST_BYTES = 256 * 1024 ** 2;

export const rasters = new Map<string, Raster>();

const bytesOf = ({ picture }: Raster): number => 4 * picture.width * picture.height;

/** What was stored first goes first; storing again doesn't make it younger. */
function dropOldest(kept: Raster): void {
  let bytes = 0;
  for (const raster of rasters.values()) bytes += bytesOf(raster);
  for (const [slot, raster] of rasters) {
    if (rasters.size <= MOST && bytes <= MOST_BYTES) return;
    if (raster === kept) continue;
    rasters.delete(slot);
    bytes -= bytesOf(raster);
  }
}

/** A picture to be drawn: its box in pixels, and how far on every side its lines reach beyond. */
export interface RasterPlan {
  w: number;
  h: number;
  margin: number;
  /** The origin is the box's top left corner. */
  draw(g: Ctx): void;
}

/** The picture that the slot holds under this key, else a new one. */
export function rasterOf(slot: string, key: string, plan: () => RasterPlan): Raster {
  const known = rasters.get(slot);
  if (known?.key === key) return known;
  const { w, h, margin, draw } = plan();
  const picture = known?.picture ?? document.createElement('canvas');
  const size = { width: w + 2 * margin, height: h + 2 * margin };
  const g = picture.getContext('2d')!;
  if (picture.width === size.width && picture.height === size.height) g.reset();
  else Object.assign(picture, size);
  g.translate(margin, margin);
  draw(g);
  const raster = { key, picture, margin };
  rasters.set(slot, raster);
  contents.set(picture, key);
  dropOldest(raster);
  return raster;
}
