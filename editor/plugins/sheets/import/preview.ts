// Plays the row that the mouse is on, with the feet on a line.
import { I18N } from '../../../i18n/i18n';
import { _ctx } from '../../frames/context';
import { _obraz } from '../../frames/pictures';
import { _tempo } from '../../frames/tempo';
import { stageOn } from '../../frames/window/stage';
import { isPixelArt, isTaken } from '../pace';
import { allRows, type ImportRow, state } from './state';

export function play(row: ImportRow): void {
  // The clock starts anew only for another row, so calling this again for the row that is playing
  // doesn't throw it back to its first frame.
  if (state._pod !== row) Object.assign(state, { _pod: row, _t0: performance.now() });
}

function shownRow(): ImportRow | undefined {
  const rows = allRows();
  // Rows are compared as objects. Laying out a sheet makes new ones, so the remembered row may be
  // gone; the first row is played then.
  return rows.find((row) => row === state._pod) ?? rows[0];
}

const USUAL_FPS = 10;

function speedOf({ fps, stan }: ImportRow): number {
  const ctx = _ctx();
  // An fps of 0 borrows the speed of the row's state. A state with "+" is still to be made and has
  // no speed to read, so the usual one serves.
  return fps || (ctx && stan && !stan.startsWith('+') ? _tempo(ctx, stan).fps : USUAL_FPS);
}

/** px of the screen. */
const BELOW = 18;
const ABOVE = 10;
const BESIDE = 16;
const LARGEST = 8;

export function _rysujPodglad(canvas: HTMLCanvasElement, caption: HTMLElement): void {
  const { g, W, H } = stageOn(canvas);
  const ground = H - BELOW;
  g.fillStyle = 'rgb(255 255 255 / 25%)';
  g.fillRect(0, ground, W, 1);
  const row = shownRow();
  const frames = row?.klatki.filter(isTaken) ?? [];
  if (!row || frames.length === 0) {
    caption.textContent = I18N.t('pwi.previewHint');
    return;
  }
  const fps = speedOf(row);
  // With 6 frames at 10 fps, 1.25 s give floor(12.5) = 12, and 12 % 6 = 0: the first frame again.
  const i = Math.floor(((performance.now() - state._t0) / 1000) * fps) % frames.length;
  caption.textContent = `${row.nazwa} · ${i + 1}/${frames.length} · ${fps} ${I18N.t('pwf.fpsShort')}`;
  const { url, crop, ax } = frames[i];
  const image = _obraz(url);
  if (!image) return;
  // One scale serves the whole row, or the figure would grow and shrink between frames. With H =
  // 300 and W = 200, a tallest frame of 48 allows 272 / 48 ≈ 5.7 and a widest of 40 allows 184 /
  // 40 = 4.6, so 4.6 is taken.
  const tallest = Math.max(...frames.map(({ crop: [, , , h] }) => h));
  const widest = Math.max(...frames.map(({ crop: [, , w] }) => w));
  const scale = Math.min((ground - ABOVE) / tallest, (W - BESIDE) / widest, LARGEST);
  const [x, y, w, h] = crop;
  // The origin goes to the middle of the ground line. The crop's lower edge lies on it, and the
  // point at `ax` of the crop's width falls on the middle, so a negative scale mirrors the figure
  // about that point.
  g.translate(W / 2, ground);
  g.scale(state._opcje.lustro ? -scale : scale, scale);
  g.imageSmoothingEnabled = !isPixelArt(tallest);
  g.drawImage(image, x, y, w, h, -ax * w, -h, w, h);
}
