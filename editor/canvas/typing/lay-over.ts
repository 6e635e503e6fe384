// Lays the field in which a title is typed over its letters, so that the caret stands between them.
import { S } from '../../model/s';
import type { Clip, TextData } from '../../model/types';
import { Preview } from '../../preview/preview';
import { fontOf, lean, setFont } from '../../text/painting/layout';
import type { Ctx } from '../../preview/types';
import { readText } from '../../text/read';
import { TextClips } from '../../text/text-clips';
import { _clipBox } from '../boxes/clip-box';
import { screenPx } from '../view';

// In pixels of the screen.
const LEAST_SIZE = 6;
const LEAST_WIDTH = 80;

// In sizes: the next letter must find room.
const ROOM = { x: 1.2, y: 0.6 };
/** In lines. */
const LEAST_HEIGHT = 1.6;

/** Surfaces hang letters lower or higher on the middle of a line than pages do: by how many px of the text. */
function middleShift(g: Ctx, text: TextData): number {
  g.save();
  setFont(g, text);
  const { fontBoundingBoxAscent, fontBoundingBoxDescent } = g.measureText('');
  g.restore();
  return (fontBoundingBoxDescent - fontBoundingBoxAscent) / 2;
}

export function layOver(field: HTMLTextAreaElement, clip: Clip & { text: TextData }, time: number): void {
  const { w: W, h: H } = S.canvasSize();
  const text = readText(clip.text);
  // Without words it has no box, but a blank stands in the same place.
  const shown = text.content ? clip : { ...clip, text: { ...clip.text, content: ' ' } };
  const box = _clipBox(shown, time, W, H)!;
  const { scale, scaleX, scaleY } = Preview.transformAt(clip, time);
  const zoom = 1 / screenPx();
  /** Pixels of the screen for one of the text. */
  const px = Math.max(LEAST_SIZE / text.size, scale * zoom);

  const size = text.size * px;
  const line = size * text.lineHeight;
  const lines = text.content.split('\n').length * line;
  const letters = 2 * TextClips.anchorShift(Preview.ctx, shown.text) * px;
  const width = Math.max(LEAST_WIDTH, Math.max(letters, (box.w * zoom) / scaleX) + ROOM.x * size);
  const height = Math.max(LEAST_HEIGHT * line, lines + ROOM.y * size);
  const side = (width - letters) / 2;
  const spacing = text.letterSpacing * px;

  const pane = field.parentElement!.getBoundingClientRect();
  const picture = Preview.canvas.getBoundingClientRect();
  const x = picture.left - pane.left + box.cx * zoom;
  const y = picture.top - pane.top + box.cy * zoom;
  Object.assign(field.style, {
    font: fontOf({ ...text, size }),
    lineHeight: `${line}px`,
    letterSpacing: `${spacing}px`,
    textAlign: text.align,
    textTransform: text.uppercase ? 'uppercase' : 'none',
    width: `${width}px`,
    height: `${height}px`,
    // The page leaves the letter spacing behind the last letter too.
    padding: `${(height - lines) / 2}px ${Math.max(0, side - spacing)}px 0 ${side}px`,
    transform: [
      `translate(${x}px, ${y}px) translate(-50%, -50%) rotate(${box.rot}deg)`,
      `scale(${scaleX}, ${scaleY}) matrix(1, 0, ${-lean(text)}, 1, 0, ${middleShift(Preview.ctx, text) * px})`,
    ].join(' '),
  });
}
