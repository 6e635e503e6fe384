// The picture of a widget on its tile: the middle of its template, with the settings that it begins with.
import type { WidgetDefinition } from '../../../common/bridge';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import type { Plugin } from '../plugins';
import { _obrys } from './box';
import { build } from './build';
import { _rysujWarstwy } from './draw';

/** Around what is drawn, in units of the tile. */
const MARGIN = 3;

/** Fills a tile of W × H. */
export function thumbnail(g: Ctx, plugin: Plugin, def: WidgetDefinition, W: number, H: number): void {
  const { dur, in: start, out: end } = def.time;
  const id = `__thumb|${plugin.klucz}|${def.id}`;
  const clip: Clip = { ...S.makeClip(null, 0, dur), id, type: 'pwidget' };
  const T = Math.min(dur - 0.01, start + Math.max(0, dur - start - end) / 2);
  const built = build(clip, T, { plugin, def });
  const [w, h] = def.canvas;
  const { x1, y1, x2, y2 } = _obrys(built, Preview.ctx) ?? { x1: 0, y1: 0, x2: w, y2: h };
  const k = Math.min((W - 2 * MARGIN) / (x2 - x1), (H - 2 * MARGIN) / (y2 - y1));
  g.translate(W / 2, H / 2);
  g.scale(k, k);
  g.translate(-(x1 + x2) / 2, -(y1 + y2) / 2);
  g.beginPath();
  g.rect(0, 0, w, h);
  g.clip();
  _rysujWarstwy(g, built, S.makeTrack('text', ''), { getFrame: () => null });
}
