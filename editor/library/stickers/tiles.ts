// The tiles of the sticker panel. A click inserts at the playhead, and each can be dragged onto a track.
import { onClick } from '../../base/window/pointer';
import { el, nameAfter, textEl } from '../../base/window/elements';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Spot } from '../../sound/sfx/sfx';
import { Frames } from '../../text/frames/frames';
import type { FrameStyle } from '../../text/frames/list';
import type { Badge } from '../../text/presets/badges';
import { planShape } from '../../text/shapes/draw-shape';
import { Shapes } from '../../text/shapes/shapes';
import { dragOntoTrack } from '../../timeline/gestures/drop';
import { tileButton } from '../media/tiles';
import { dressBadge } from './badge-look';
import { addBadge, addCensor, addEmoji, addFrame, addShape } from './insert';
import { isMyEmoji } from './my-emoji';

type ShapeRow = (typeof Shapes.LIST)[number];

/** `key` is what the list of stickers used last holds. */
function stickerTile(
  key: string,
  className: string,
  title: string,
  insert: (spot?: Spot) => void,
  isRecent = false,
): HTMLElement {
  const tile = el('div', `tile sticker-tile ${className}`);
  tile.title = title;
  // Reaches over the whole tile, so that the keyboard can do what a click does.
  const use = el('button', 'tile-use');
  use.dataset.look = key;
  use.ariaLabel = title;
  tile.append(use);
  if (isRecent) tile.append(textEl('span', 'tile-fav', '❤'));
  onClick(tile, () => insert());
  dragOntoTrack(tile, insert);
  return tile;
}

/** `onStar` takes the emoji into the user's own ones, or out of them. */
export function _emojiTile(emoji: string, onStar: () => void, isRecent = false): HTMLElement {
  const title = `${I18N.t('stickers.insert')} ${emoji} ${I18N.t('stickers.onTimeline')}`;
  const tile = stickerTile(`e:${emoji}`, 'emoji', title, (spot) => addEmoji(emoji, spot), isRecent);
  tile.firstElementChild!.append(emoji);
  const isMine = isMyEmoji(emoji);
  const star = tileButton(
    'star',
    'star',
    I18N.t(isMine ? 'stickers.myStarOff' : 'stickers.myStarOn'),
    onStar,
  );
  star.classList.toggle('on', isMine);
  nameAfter(emoji, [star]);
  tile.append(star);
  return tile;
}

/** Pixels of a figure on its tile. */
const FIGURE = 80;

function figure(kind: string): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: FIGURE, height: FIGURE });
  const { w, h, draw } = planShape(Shapes.defaults(kind));
  const g = canvas.getContext('2d')!;
  const scale = FIGURE / Math.max(w, h);
  g.translate((FIGURE - w * scale) / 2, (FIGURE - h * scale) / 2);
  g.scale(scale, scale);
  draw(g);
  return canvas;
}

export function shapeTile(shape: ShapeRow, isRecent = false): HTMLElement {
  const title = `${I18N.t('stickers.insertShape')} ${Shapes.name(shape)}`;
  const hint = isRecent ? '' : ` ${I18N.t('stickers.shapeColorHint')}`;
  const insert = (spot?: Spot): void => addShape(shape.id, spot);
  const tile = stickerTile(`s:${shape.id}`, 'figure', title + hint, insert, isRecent);
  tile.firstElementChild!.append(figure(shape.id));
  return tile;
}

/** Milliseconds in which a frame draws itself under the mouse. */
const DRAWING_MS = 700;

export function frameTile(style: FrameStyle, isRecent = false): HTMLElement {
  const name = Frames.name(style);
  const title = `${I18N.t('stickers.insertFrame')} ${name}`;
  const tile = stickerTile(`f:${style.id}`, 'frame', title, (spot) => addFrame(style.id, spot), isRecent);
  const canvas = el('canvas', 'tile-pic');
  tile.firstElementChild!.append(canvas, textEl('span', 'tile-name', name));
  const shape = Frames._miniSpec(style);
  Frames._mini(canvas, shape, 1);
  if (!style.isStroke) return tile;

  let request = 0;
  tile.addEventListener('pointerenter', () => {
    const start = performance.now();
    const step = (): void => {
      const q = Math.min(1, (performance.now() - start) / DRAWING_MS);
      Frames._mini(canvas, shape, 1 - (1 - q) ** 3);
      if (q < 1) request = requestAnimationFrame(step);
    };
    cancelAnimationFrame(request);
    step();
  });
  tile.addEventListener('pointerleave', () => {
    cancelAnimationFrame(request);
    Frames._mini(canvas, shape, 1);
  });
  return tile;
}

export interface CensorRow {
  shape: string;
  nameKey: TextKey;
  descKey: TextKey;
}

export function censorTile({ shape, nameKey, descKey }: CensorRow): HTMLElement {
  const tile = stickerTile(`c:${shape}`, `censor ${shape.split('-')[0]}`, I18N.t(descKey), (spot) =>
    addCensor(shape, spot),
  );
  tile.firstElementChild!.append(I18N.t(nameKey));
  return tile;
}

export function _badgeTile(badge: Badge, isRecent = false): HTMLElement {
  const insert = (spot?: Spot): void => addBadge(badge, spot);
  const tile = stickerTile(`b:${badge.id}`, 'badge', I18N.t(badge.descKey), insert, isRecent);
  const face = textEl('span', '', I18N.t(badge.textKey));
  tile.firstElementChild!.append(face);
  dressBadge(tile.firstElementChild as HTMLElement, face, badge);
  return tile;
}
