// Sets a number by a line on a picture, like the height of a mouth; its ends may set two others.
import { clamp } from '../../../base/values/numbers';
import { redraw } from '../../../base/redraw';
import { el } from '../../../base/window/elements';
import { letGo, takeInHand } from '../../../base/window/hand';
import { followPointer } from '../../../base/window/pointer';
import { I18N } from '../../../i18n/i18n';
import { makeGesture } from '../../../panels/kit/gesture';
import { onRefresh } from '../../../panels/kit/refresh';
import { pictureElement } from '../pictures';
import { type Param, read, type Subject, write } from '../subject';
import { emptyLine } from './moments';

/**
 * Draws a line over a picture in the panel and turns a drag on it into writes to the clip's
 * parameters. The pressed point picks a Part once; each pointer move then becomes fractions of the
 * picture, which are written, and the line is placed again from the stored values. The element
 * therefore holds no state of its own. Height stands for the parameter itself, while with lineSeg
 * the centre and width of the segment live in two others. One gesture spans press to release, and
 * the panel is redrawn after it ends.
 */
type Part = 'line' | 'left' | 'right' | 'whole';

/** The segment's ends, as fractions of the picture's width. */
type Ends = [left: number, right: number];

/** Pixels on the screen. */
const GRIP = 12;
const SHORTEST = 0.04;

const rounded = (value: number): number => Math.round(value * 1000) / 1000;

/**
 * A dragged end stops SHORTEST before the other, so the two can't cross: with ends 0.3 and 0.7,
 * the left one dragged to 0.9 gives 0.66 and 0.7. The whole segment keeps its width and takes x as
 * its centre.
 */
function moved([left, right]: Ends, part: Part, x: number): Ends {
  if (part === 'left') return [Math.min(x, right - SHORTEST), right];
  if (part === 'right') return [left, Math.max(x, left + SHORTEST)];
  const half = (right - left) / 2;
  return [x - half, x + half];
}

export function _liniaNaObrazie(
  section: HTMLElement,
  subject: Subject,
  p: Param<'number'>,
  min: number,
  max: number,
): void {
  const { clip, def } = subject;
  const param = (key: string) => def.params.find((other) => other.key === key)!;
  const picture = pictureElement(subject, read(subject, param(p.lineOn!)));
  if (!picture) {
    section.append(emptyLine('pwidget.lineNoImage'));
    return;
  }
  const centre = p.lineSeg && (param(p.lineSeg.x) as Param<'number'>);
  const width = p.lineSeg && (param(p.lineSeg.w) as Param<'number'>);
  const box = el('div', 'pw-line');
  box.title = I18N.t(p.lineSeg ? 'pwidget.lineSegTip' : 'pwidget.lineTip');
  const line = el('span', p.lineSeg ? 'segment' : '');
  box.append(picture, line);
  section.append(box);

  function ends(): Ends {
    if (!centre || !width) return [0, 1];
    const [c, w] = [centre, width].map((other) => read(subject, other) as number);
    return [c - w / 2, c + w / 2];
  }
  function show(): void {
    const [left, right] = ends();
    // The share of the range, counted from the top: 20 between 0 and 50 lies at 40%. An empty
    // range would divide by zero, so it puts the line at the top.
    const height = max > min ? ((read(subject, p) as number) - min) / (max - min) : 0;
    line.style.top = `${100 * clamp(height, 0, 1)}%`;
    line.style.left = `${100 * left}%`;
    line.style.right = `${100 * (1 - right)}%`;
  }
  show();
  onRefresh(line, show);

  /** Fractions of the picture. */
  function at({ clientX, clientY }: PointerEvent): { x: number; y: number } {
    const shown = picture!.getBoundingClientRect();
    const x = shown.width ? clamp((clientX - shown.left) / shown.width, 0, 1) : 0.5;
    return { x, y: shown.height ? clamp((clientY - shown.top) / shown.height, 0, 1) : 0 };
  }
  function partAt(x: number): Part {
    if (!p.lineSeg) return 'line';
    // The grip as a fraction: 12 pixels on a picture 240 wide are 0.05. A width of zero is
    // replaced, as it can't be divided by.
    const grip = GRIP / (picture!.getBoundingClientRect().width || 150);
    const [left, right] = ends();
    // Tested first, so the left end wins where a short segment has both ends within reach.
    if (Math.abs(x - left) <= grip) return 'left';
    return Math.abs(x - right) <= grip ? 'right' : 'whole';
  }
  const store = (other: Param<'number'>, value: number): void =>
    write(clip, other.key, rounded(clamp(value, other.min ?? 0, other.max ?? 1)));

  box.addEventListener('pointerdown', (press) => {
    if (press.button !== 0) return;
    press.preventDefault();
    const gesture = makeGesture();
    const part = partAt(at(press).x);
    const move = (event: PointerEvent): void => {
      const { x, y } = at(event);
      gesture.write(() => {
        // Dragging an end leaves the height alone. This is the reverse of show: with 0 to 50, y of
        // 0.4 stores 20.
        if (part === 'line' || part === 'whole') write(clip, p.key, rounded(min + y * (max - min)));
        if (!centre || !width) return;
        // Both ends are worked out before either write, because ends() reads the two parameters
        // that are about to change.
        const [left, right] = moved(ends(), part, x);
        store(centre, (left + right) / 2);
        store(width, right - left);
      });
      show();
    };
    // It uses release, which is assigned only after takeInHand returns, so it must not run before
    // that.
    const end = (): void => {
      release();
      gesture.end();
      redraw('panel');
      letGo(end);
    };
    takeInHand(end);
    const release = followPointer(move, end);
    // The press counts as the first move, so a click without a drag sets the value too.
    move(press);
  });
}
