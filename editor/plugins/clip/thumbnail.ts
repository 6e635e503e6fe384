// The picture of a widget on its tile: the middle of its template, with the settings that it begins with.
import type { WidgetDefinition } from '../../../common/bridge';
import { workBuffer } from '../../base/surface';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Plugin } from '../plugins';
import { _obrys } from './box';
import { build } from './build';
import { _rysujWarstwy } from './draw';

/** Pixels of the picture for one of the tile, and around what is drawn. */
const SHARPNESS = 2;
const MARGIN = 6;

const surface = workBuffer();
const tile = workBuffer();

/** An address that shows it, for a tile of W × H pixels. */
export function thumbnail(plugin: Plugin, def: WidgetDefinition, W: number, H: number): string {
  const { dur, in: start, out: end } = def.time;
  const id = `__thumb|${plugin.klucz}|${def.id}`;
  const clip: Clip = { ...S.makeClip(null, 0, dur), id, type: 'pwidget' };
  const T = Math.min(dur - 0.01, start + Math.max(0, dur - start - end) / 2);
  const built = build(clip, T, { plugin, def });
  const [w, h] = def.canvas;
  const whole = surface(w, h);
  _rysujWarstwy(whole, built, S.makeTrack('text', ''), { getFrame: () => null });
  const { x1, y1, x2, y2 } = _obrys(built, Preview.ctx) ?? { x1: 0, y1: 0, x2: w, y2: h };
  const [width, height] = [SHARPNESS * W, SHARPNESS * H];
  const k = Math.min((width - 2 * MARGIN) / (x2 - x1), (height - 2 * MARGIN) / (y2 - y1));
  const g = tile(width, height);
  g.imageSmoothingQuality = 'medium';
  g.translate(width / 2, height / 2);
  g.scale(k, k);
  g.drawImage(whole.canvas, x1, y1, x2 - x1, y2 - y1, (x1 - x2) / 2, (y1 - y2) / 2, x2 - x1, y2 - y1);
  return g.canvas.toDataURL('image/png');
}
