// The picture of a widget on its tile: the middle of its template, with the settings that it begins with.
import type { WidgetDefinition } from '../../../common/bridge';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import type { Plugin } from '../plugins';
import { FAINT, ramka } from '../cutout/figure';
import { surfaceOf } from '../sheets/clear-copy';
import { _obrys, type Bounds } from './box';
import { build, type Built } from './build';
import { _rysujWarstwy } from './draw';

/** Around what is drawn, in units of the tile. */
const MARGIN = 3;

/** px; the longer side of the picture in which logic's drawings are looked for. */
const LOOK = 240;

const drawLayers = (g: Ctx, built: Built): void =>
  _rysujWarstwy(g, built, S.makeTrack('text', ''), { getFrame: () => null });

/** Logic may draw anywhere on the canvas: only the pixels tell where, and a small figure would be lost on its tile. */
function seenBounds(built: Built): Bounds | null {
  const [w, h] = built.r.def.canvas;
  const k = LOOK / Math.max(w, h);
  const [W, H] = [Math.ceil(k * w), Math.ceil(k * h)];
  const g = surfaceOf(W, H);
  g.scale(k, k);
  drawLayers(g, built);
  const { data } = g.getImageData(0, 0, W, H);
  const alpha = Uint8ClampedArray.from({ length: W * H }, (_, i) => data[4 * i + 3]);
  const box = ramka(alpha, W, H, FAINT);
  return box && { x1: box.x / k, y1: box.y / k, x2: (box.x + box.w) / k, y2: (box.y + box.h) / k };
}

/** Fills a tile of W × H. */
export function thumbnail(g: Ctx, plugin: Plugin, def: WidgetDefinition, W: number, H: number): void {
  const { dur, in: start, out: end } = def.time;
  const id = `__thumb|${plugin.klucz}|${def.id}`;
  const clip: Clip = { ...S.makeClip(null, 0, dur), id, type: 'pwidget' };
  const T = Math.min(dur - 0.01, start + Math.max(0, dur - start - end) / 2);
  const built = build(clip, T, { plugin, def });
  const [w, h] = def.canvas;
  const hasDrawings = built.b.warstwy.some(({ typ }) => typ === 'logic');
  const bounds = hasDrawings ? seenBounds(built) : _obrys(built, Preview.ctx);
  const { x1, y1, x2, y2 } = bounds ?? { x1: 0, y1: 0, x2: w, y2: h };
  const k = Math.min((W - 2 * MARGIN) / (x2 - x1), (H - 2 * MARGIN) / (y2 - y1));
  g.translate(W / 2, H / 2);
  g.scale(k, k);
  g.translate(-(x1 + x2) / 2, -(y1 + y2) / 2);
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  drawLayers(g, built);
}
