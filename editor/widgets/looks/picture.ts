// The pictures on the tiles of widgets, drawn by the widgets themselves.
import { attachPicture } from '../../library/looks/tile-picture';
import { I18N } from '../../i18n/i18n';
import type { Ctx } from '../../preview/types';
import { KINDS } from '../core/kinds';
import { box, paint } from '../core/painting';
import { makeTextData } from '../core/record';
import type { CustomLook } from '../core/types';

const [W, H] = [168, 96];

function draw(g: Ctx, kind: string, look?: CustomLook): void {
  try {
    const t = makeTextData(kind, look);
    Object.assign(t.widget, KINDS[kind]?.sample?.());
    const { w, h } = box(t);
    const scale = Math.min((W - 8) / w, (H - 6) / h);
    g.translate(W / 2, H / 2);
    g.scale(scale, scale);
    paint(g, t);
  } catch (error) {
    console.warn(`The picture of ${kind}:`, error);
  }
}

/** In the look of new widgets, or in one of the user's. */
export function attachWidget(tile: HTMLElement, kind: string, look?: CustomLook): void {
  // There are words in it.
  const shown = `${I18N.lang} ${JSON.stringify(look)}`;
  attachPicture(tile, `widget:${look?.id ?? kind}`, shown, {
    width: W,
    height: H,
    sharpness: 2,
    draw: (g) => draw(g, kind, look),
  });
}
