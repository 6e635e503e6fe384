// The placard that stands in for a widget whose plugin is missing.
import { workBuffer } from '../../base/surface';
import { I18N } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { drawnFamily } from '../../text/fonts/drawn-family';

/** Of a frame in pixels, and the panel in its middle. */
export const PLACARD = { w: 1920, h: 1080, x1: 440, y1: 430, x2: 1480, y2: 650 };

const surface = workBuffer();

export function missingPicture({ pw }: Clip): HTMLCanvasElement {
  const { w, h, x1, y1, x2, y2 } = PLACARD;
  const g = surface(w, h);
  g.fillStyle = 'rgba(40,40,46,0.85)';
  g.strokeStyle = 'rgba(255,190,60,0.9)';
  g.lineWidth = 6;
  g.beginPath();
  g.roundRect(x1, y1, x2 - x1, y2 - y1, 24);
  g.fill();
  g.stroke();
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  const write = (text: string, font: string, colour: string, y: number): void => {
    g.font = `${font} ${drawnFamily('Arial')}`;
    g.fillStyle = colour;
    g.fillText(text, w / 2, y, x2 - x1 - 40);
  };
  write(`⚠ ${I18N.t('pwidget.missingTitle')}`, 'bold 54px', '#ffd36b', 506);
  const { plugin = '?', version = '', widget = '?' } = pw ?? {};
  write(`${plugin} ${version} · ${widget}`, '38px', '#e8e8ea', 580);
  return g.canvas;
}
