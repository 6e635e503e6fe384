// Draws what the logic of a plugin has noted down. Nothing in its list can be relied on.
import { isRecord } from '../../../../common/records';
import { surfScale } from '../../../base/surface';
import { TURN } from '../../../base/values/numbers';
import type { Ctx, Drawable } from '../../../preview/types';
import { number, oneOf } from './arguments';
import { _styl, type Ink, type Style, type Surface } from './style';

/** Finds a picture of the package, "assets/…", or of the library, "media:…". */
export type PictureLookup = (reference: string) => Drawable | null | undefined;

interface Drawing extends Surface {
  picture: PictureLookup;
  /** Open saves. */
  saves: number;
}

const MOST_SAVES = 64;
const MOST_POINTS = 20_000;
const LONGEST_PATH = 20_000;
const LONGEST_TEXT = 2000;
const DEGREE = Math.PI / 180;

const styleOf = (value: unknown): Style => (isRecord(value) ? value : {});

function paint(g: Ctx, path: Path2D, { fill, stroke }: Ink): void {
  if (fill) g.fill(path);
  if (stroke) g.stroke(path);
}

/** A command whose arguments are `count` numbers and a style. */
const figure =
  (count: number, trace: (path: Path2D, numbers: number[], style: Style) => void) =>
  (drawing: Drawing, args: unknown[]): void => {
    const style = styleOf(args[count]);
    const path = new Path2D();
    trace(
      path,
      Array.from({ length: count }, (_, i) => number(args[i])),
      style,
    );
    _styl(drawing, style, (ink) => paint(drawing.g, path, ink));
  };

function poly(drawing: Drawing, [points, given]: unknown[]): void {
  if (!Array.isArray(points)) return;
  const style = styleOf(given);
  const numbers = points.slice(0, MOST_POINTS).map((value) => number(value));
  if (numbers.length < 4) return;
  const path = new Path2D();
  for (let i = 0; i + 1 < numbers.length; i += 2) path.lineTo(numbers[i], numbers[i + 1]);
  const isOpen = style.open === true;
  if (!isOpen) path.closePath();
  _styl(drawing, style, ({ fill, stroke }) => paint(drawing.g, path, { fill: fill && !isOpen, stroke }));
}

const isPath = (value: unknown): value is string => typeof value === 'string' && value.length <= LONGEST_PATH;

const FONT = /^[\w \-\u00C0-\u017E]{1,60}$/;

function _czcionka({ font, size, bold, italic }: Style): string {
  const family = typeof font === 'string' && FONT.test(font) ? font : 'Arial';
  const px = size ? number(size, 1, 2000) : 48;
  return `${italic === true ? 'italic ' : ''}${bold === true ? 'bold ' : ''}${px}px "${family}"`;
}

function text(drawing: Drawing, [content, x, y, given]: unknown[]): void {
  const { g } = drawing;
  const style = styleOf(given);
  const words = typeof content === 'string' ? content.slice(0, LONGEST_TEXT) : '';
  const place = [number(x), number(y)] as const;
  _styl(drawing, style, ({ fill, stroke }) => {
    g.font = _czcionka(style);
    g.textAlign = oneOf(['left', 'right', 'center', 'start', 'end'], style.align, 'center');
    g.textBaseline = oneOf(['top', 'middle', 'bottom', 'alphabetic', 'hanging'], style.baseline, 'middle');
    g.lineJoin = 'round';
    if (stroke) g.strokeText(words, ...place);
    if (fill) g.fillText(words, ...place);
  });
}

function image(drawing: Drawing, [reference, ...args]: unknown[]): void {
  const { g, picture } = drawing;
  const drawn = typeof reference === 'string' && picture(reference);
  if (!drawn) return;
  const [x, y, w, h] = [0, 1, 2, 3].map((i) => number(args[i]));
  const style = styleOf(args[4]);
  const { src } = style;
  _styl(drawing, style, () => {
    if (style.smooth === false) g.imageSmoothingEnabled = false;
    g.translate(x + w / 2, y + h / 2);
    g.rotate(number(style.rotation) * DEGREE);
    g.translate(-x - w / 2, -y - h / 2);
    const part = Array.isArray(src) ? src.slice(0, 4).map((value) => number(value)) : [];
    if (part[2] > 0 && part[3] > 0) g.drawImage(drawn, part[0], part[1], part[2], part[3], x, y, w, h);
    else g.drawImage(drawn, x, y, w, h);
  });
}

const COMMANDS: Record<string, (drawing: Drawing, args: unknown[]) => void> = {
  save(drawing) {
    if (drawing.saves >= MOST_SAVES) return;
    drawing.saves++;
    drawing.g.save();
  },
  restore(drawing) {
    if (drawing.saves === 0) return;
    drawing.saves--;
    drawing.g.restore();
  },
  translate: ({ g }, [x, y]) => g.translate(number(x), number(y)),
  rotate: ({ g }, [degrees]) => g.rotate(number(degrees) * DEGREE),
  // A surface scaled to nothing can't be drawn on any more.
  scale: ({ g }, [x, y]) => g.scale(number(x) || 0.0001, number(y) || 0.0001),
  alpha: ({ g }, [a]) => void (g.globalAlpha = number(a, 0, 1)),
  rect: figure(4, (path, [x, y, w, h], { radius }) => path.roundRect(x, y, w, h, number(radius, 0))),
  circle: figure(3, (path, [x, y, r]) => path.arc(x, y, Math.abs(r), 0, TURN)),
  ellipse: figure(4, (path, [x, y, rx, ry]) => path.ellipse(x, y, Math.abs(rx), Math.abs(ry), 0, 0, TURN)),
  line(drawing, args) {
    const [x1, y1, x2, y2] = args.map((value) => number(value));
    const path = new Path2D();
    path.moveTo(x1, y1);
    path.lineTo(x2, y2);
    _styl(drawing, { stroke: '#ffffff', ...styleOf(args[4]) }, ({ stroke }) =>
      paint(drawing.g, path, { fill: false, stroke }),
    );
  },
  poly,
  path(drawing, [data, style]) {
    if (isPath(data)) _styl(drawing, styleOf(style), (ink) => paint(drawing.g, new Path2D(data), ink));
  },
  text,
  image,
  clip({ g }, [data, rule]) {
    if (isPath(data)) g.clip(new Path2D(data), rule === 'evenodd' ? rule : 'nonzero');
  },
};

/** Some of it mixes with what lies below it. */
export const blends = (commands: unknown[]): boolean =>
  commands.some(
    (command) => Array.isArray(command) && command.some((arg) => styleOf(arg).blend !== undefined),
  );

/** Milliseconds for all commands of a picture in the preview. */
const LONGEST = 2000;
/** Work after which the surface is asked to do it: else it draws later, when nobody can stop it any more. */
const MUCH_WORK = 2000;

/** Pixels of the surface: what is longer may fill it. */
const LARGE = 200;
/** The places of the arguments that tell how large a command draws; paths may be of any size. */
const SIDES: Record<string, number[]> = { rect: [2, 3], circle: [2], ellipse: [2, 3], image: [3, 4] };

function isLarge(g: Ctx, name: string, args: unknown[], { size = 48 }: Style): boolean {
  const sides = name === 'text' ? [size] : SIDES[name]?.map((i) => args[i]);
  return !sides || surfScale(g) * Math.max(...sides.map((side) => Math.abs(number(side)))) > LARGE;
}

/** In plain figures. */
function workOf(g: Ctx, name: string, args: unknown[]): number {
  const style = styleOf(args.at(-1));
  const { shadow, blend, dash, fill, stroke } = style;
  const isCostly = name === 'text' || name === 'image' || isRecord(fill) || isRecord(stroke);
  const isSlow = Boolean(shadow ?? blend ?? dash) || (isCostly && isLarge(g, name, args, style));
  const sizes = args.map((arg) => (typeof arg === 'string' || Array.isArray(arg) ? arg.length : 0));
  return sizes.reduce((sum, size) => sum + size / 10, isSlow ? 50 : 1);
}

/**
 * Leaves the surface as it was, whatever happens. False when it was given up, as it took too long. Rejected by the
 * surface itself, it throws.
 */
export function execDraw(g: Ctx, commands: unknown[], picture: PictureLookup, longest = LONGEST): boolean {
  const drawing: Drawing = { g, picture, saves: 0, unit: surfScale(g) };
  const end = performance.now() + longest;
  let work = 0;
  g.save();
  try {
    for (const command of commands) {
      if (!Array.isArray(command)) continue;
      const [name, ...args] = command as unknown[];
      if (typeof name !== 'string' || !Object.hasOwn(COMMANDS, name)) continue;
      COMMANDS[name](drawing, args);
      work += workOf(g, name, args);
      if (work < MUCH_WORK) continue;
      work = 0;
      g.getImageData(0, 0, 1, 1);
      if (performance.now() > end) return false;
    }
    return true;
  } finally {
    for (let open = drawing.saves; open >= 0; open--) g.restore();
  }
}
