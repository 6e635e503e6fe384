// Plays the frames of a state, with the feet on a line.
import { radians } from '../../../base/values/numbers';
import type { ListItem } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { byId } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { read } from '../../panel/subject';
import { type FramesContext, numberIn } from '../context';
import { _obraz } from '../pictures';
import { state } from '../state';
import { _url, cropOf } from '../thumbs';
import { countIn, frameAt } from './sequence';
import { stageOn } from './stage';
import { markPlaying } from './strip';

/** What is played. */
export interface Animation {
  ctx: FramesContext;
  klatki: ListItem[];
  fps: number;
  loop: boolean;
}

interface Figure {
  image: HTMLImageElement;
  /** Of the picture, px. */
  x: number;
  y: number;
  w: number;
  h: number;
  /** Where the feet stand, px from the left. */
  foot: number;
  /** From pixels of the picture to those of the widget. */
  k: number;
  dx: number;
  dy: number;
}

const paramOf = (ctx: FramesContext, key: string | undefined): unknown => {
  const p = ctx.def.params.find((param) => param.key === key);
  return p && read(ctx, p);
};

/** Null until its picture has come. */
function figureOf(ctx: FramesContext, item: ListItem): Figure | null {
  const { F } = ctx;
  const value = own(item, F.image);
  const image = _obraz(_url(ctx, value));
  if (!image) return null;
  const { naturalWidth, naturalHeight } = image;
  const crop = cropOf(value);
  const [x, y, w, h] = crop ?? [0, 0, naturalWidth, naturalHeight];
  const height = Number(paramOf(ctx, F.height)) || 0;
  // Pictures of the package have their size already.
  const isScaled = height > 0 && typeof value !== 'string';
  const ax = crop ? own(value, 'ax') : own(F.anchors, String(value));
  return {
    image,
    x,
    y,
    w,
    h,
    foot: (typeof ax === 'number' ? ax : 0.5) * w,
    k: (isScaled ? height / (Number(own(value, 'ref')) || h) : 1) * (numberIn(item, F.scale) || 1),
    dx: numberIn(item, F.dx),
    dy: numberIn(item, F.dy),
  };
}

/** px of the screen. */
const BELOW = 26;
const ABOVE = 14;
const LARGEST = 1.5;

function drawGround(g: CanvasRenderingContext2D, W: number, H: number): void {
  const ground = H - BELOW;
  g.fillStyle = 'rgb(255 255 255 / 7%)';
  g.fillRect(0, ground, W, BELOW);
  g.fillStyle = 'rgb(255 255 255 / 25%)';
  g.fillRect(0, ground, W, 1);
  g.fillStyle = 'rgb(255 255 255 / 8%)';
  g.fillRect(W / 2, 0, 1, ground);
}

export function _rysujPodglad({ ctx, klatki, fps, loop }: Animation): void {
  const { g, W, H } = stageOn(byId<HTMLCanvasElement>('pwfPreview'));
  drawGround(g, W, H);
  const counter = byId('pwfCounter');
  if (klatki.length === 0) {
    counter.textContent = '';
    return;
  }

  const counts = klatki.map((item) => countIn(ctx, item));
  const seconds = (performance.now() - state._t0) / 1000;
  const j = state._play ? frameAt(counts, seconds, fps, loop) : state._sel;
  const ground = H - BELOW;
  const figures = klatki.map((item) => figureOf(ctx, item));
  const heights = figures.map((figure) => (figure ? figure.h * figure.k + Math.max(0, figure.dy) : 0));
  const tallest = Math.max(Number(paramOf(ctx, ctx.F.height)) || 0, ...heights);
  const scale = tallest > 0 ? Math.min(LARGEST, (ground - ABOVE) / tallest) : 1;
  const isCrisp = paramOf(ctx, ctx.F.crisp) === true;

  const draw = (i: number, alpha: number): void => {
    const figure = figures[i];
    if (!figure) return;
    const { image, x, y, w, h, foot, k, dx, dy } = figure;
    const item = klatki[i];
    const isMirrored = Boolean(ctx.F.flip && own(item, ctx.F.flip));
    g.save();
    g.globalAlpha = alpha;
    g.translate(W / 2 + dx * scale, ground - dy * scale);
    g.rotate(radians(numberIn(item, ctx.F.rot)));
    g.scale(scale * k * (isMirrored ? -1 : 1), scale * k);
    g.imageSmoothingEnabled = !isCrisp;
    g.imageSmoothingQuality = 'high';
    g.drawImage(image, x, y, w, h, -foot, -h, w, h);
    g.restore();
  };
  if (state._cebula && klatki.length > 1) draw((j - 1 + klatki.length) % klatki.length, 0.3);
  draw(j, 1);
  counter.textContent = `${j + 1} / ${klatki.length} · ${fps} ${I18N.t('pwf.fpsShort')}`;
  markPlaying(state._play ? j : -1);
}
