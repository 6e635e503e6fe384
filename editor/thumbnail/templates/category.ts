// Templates for cars and bikes, for lifestyle and vlogs, and simple bold ones, in the fonts of the program.
import type { TextKey } from '../../i18n/i18n';
import type { TextData } from '../../model/types';
import type { Colours, ThumbElement } from '../document/types';
import {
  _geom,
  _mix,
  _parts,
  _rgba,
  _stack,
  _styled,
  bar,
  deco,
  fitted,
  fullScrim,
  inBoth,
  mainPart,
  shadow,
  strapOf,
} from './compose';
import type { ThumbTemplate } from './types';

type Style = Partial<TextData>;
type Styled = ThumbElement<'styled'>;

const BLACK = '#000000';
const WHITE = '#ffffff';

/** A value for the wide picture, and one for the upright one. */
type Both = [wide: number, upright: number];

/**
 * How one line of words looks and how much space it gets. Title and strap share this shape, so
 * place can treat both with one helper.
 */
interface Line {
  style: Style;
  /** Of the title's width. */
  width?: number;
  /**
   * Handed to fitted together with the available width and the number of lines.
   */
  size: Both;
  rotate?: number;
  /** To the right of the middle. */
  off?: Both;
}

/**
 * What a builder tells place. The pairs hold both formats, so one description serves the wide and
 * the upright picture.
 */
interface Block {
  /**
   * Goes to strapOf along with the words when the strap line is made.
   */
  badge: TextKey;
  /**
   * Without a number of lines the title may take two in the wide picture and three in the upright
   * one.
   */
  title: Line & { lines?: number };
  strap: Line;
  isStrapAbove?: boolean;
  /** How wide a title may be, where that isn't the format's usual. */
  room?: number;
  /**
   * The middle of title and strap together, not of the title alone.
   */
  cy: Both;
  gap: Both;
}

/**
 * The title is listed on its own and is also in texts, as the same object: a change to one is a
 * change to the other. The edges let decorations follow the height of the words.
 */
interface Placed {
  title: Styled;
  /** In the order in which they stand and are drawn. */
  texts: Styled[];
  top: number;
  bottom: number;
}

/** Puts the title and its strap line around the block's middle. */
function place(words: string, V: boolean, block: Block): Placed {
  const { cx, w } = _geom(V);
  // Picks the format's value out of each pair.
  const i = V ? 1 : 0;
  const room = block.room ?? w;
  // A line's width is a share of the room: with a room of 760 and a width of 0.8 it gets 608 px.
  // No y is given here, because that depends on the heights of both lines.
  const line = (text: string, { style, width = 1, size, rotate = 0, off }: Line, lines: number): Styled =>
    fitted(text, cx + (off?.[i] ?? 0), style, { width: room * width, size: size[i], lines }, { rotate });
  const title = line(mainPart(words), block.title, block.title.lines ?? (V ? 3 : 2));
  const strap = line(strapOf(words, block.badge), block.strap, 1);
  // This order decides which line stands on top, and later which one is drawn first.
  const texts = block.isStrapAbove ? [strap, title] : [title, strap];
  // Comes last, since both lines must have their fitted size before they can be stacked. It also
  // yields the top and bottom edges.
  return { title, texts, ..._stack(texts, block.cy[i], block.gap[i]) };
}

/**
 * Slanted racing letters over speed streaks, with a chequered flag in two opposite corners. Title
 * and strap have the same turn, so they stay parallel.
 */
export function _buildMotoRace(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { W, cx } = _geom(V);
  const { texts } = place(words, V, {
    badge: 'thumb.badgeRace',
    title: {
      style: {
        font: 'Racing Sans One',
        uppercase: true,
        letterSpacing: 1,
        skew: 10,
        color: T,
        stroke: BLACK,
        strokeW: 8,
        stroke2: A,
        stroke2W: 6,
        extrude: 0.07,
        extrudeColor: BLACK,
        ...shadow(BLACK, 0.18, 0.07),
      },
      size: [170, 220],
      rotate: -4,
    },
    strap: {
      style: {
        font: 'Teko',
        bold: true,
        uppercase: true,
        letterSpacing: 3,
        skew: 10,
        color: '#111111',
        bg: '#ffd400',
        bgShape: 'slant',
        bgPad: 0.45,
        ...shadow(BLACK, 0.14, 0.05),
      },
      width: 0.8,
      size: [70, 90],
      rotate: -4,
    },
    cy: [380, 1120],
    gap: [14, 30],
  });
  // "as const" keeps the type a literal instead of any string, which deco needs to tell the kinds
  // apart. The height is three cells in both formats: 84 / 28 and 120 / 40.
  const flag = { type: 'checker', w: V ? 760 : 620, h: V ? 120 : 84, cell: V ? 40 : 28 } as const;
  const turned = { rotate: -12, opacity: 0.95 };
  // The y repeats the block's cy, so the streaks centre on the words; change both together. The
  // seed is a fixed number because retitle builds everything again while the title is typed, and
  // the decoration should get the same values each time.
  const streaks = { y: V ? 1120 : 380, w: W, h: V ? 1300 : 720, count: 40, seed: 11 };
  return [
    fullScrim(V, 'bottom', B, [0.15, 0.85]),
    deco({ type: 'speed', x: cx, ...streaks, color: WHITE, opacity: 0.2 }),
    deco({ ...flag, x: V ? 300 : 200, y: V ? 330 : 90, ...turned }),
    deco({ ...flag, x: V ? 780 : 1080, y: V ? 1570 : 650, ...turned }),
    ...texts,
  ];
}

/**
 * Metal-like stencil letters between two striped bands. The bands have fixed places, while the bar
 * below the words follows them.
 */
export function _buildMotoGarage(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { W, cx } = _geom(V);
  const { texts, bottom } = place(words, V, {
    badge: 'thumb.badgeGarage',
    title: {
      style: {
        font: 'Black Ops One',
        uppercase: true,
        letterSpacing: 3,
        color: A,
        gradient: _mix(A, '#7a3b00', 0.45),
        stroke: BLACK,
        strokeW: 7,
        ...shadow(BLACK, 0.25, 0.08),
      },
      size: [160, 200],
    },
    strap: {
      style: {
        font: 'Russo One',
        uppercase: true,
        letterSpacing: 10,
        color: T,
        ...shadow(BLACK, 0.3, 0.05),
      },
      width: 0.8,
      size: [40, 54],
    },
    isStrapAbove: true,
    cy: [400, 1100],
    gap: [18, 34],
  });
  // Shared by both bands, which differ just in place, height and width of the stripes.
  const stripes = { type: 'stripes', x: cx, w: W, color: A, color2: '#111111', angle: 45 } as const;
  // The bar hangs on the bottom edge of the stack, so a title that wraps to more lines pushes it
  // down instead of running into it.
  return [
    fullScrim(V, 'bottom', B, [0.35, 0.9]),
    deco({ ...stripes, y: V ? 1560 : 662, h: V ? 90 : 56, band: V ? 60 : 44 }),
    deco({ ...stripes, y: V ? 300 : 30, h: V ? 60 : 28, band: V ? 50 : 30 }),
    bar(A, V ? [cx, bottom + 40, 600, 8] : [cx, bottom + 22, 520, 6]),
    ...texts,
  ];
}

/**
 * An instrument look: the words stand in the middle of a sight, with a gauge beside or above them.
 * The accent colours sight, gauge and strap, and darkened also the title's outline.
 */
export function _buildMotoHud(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx } = _geom(V);
  const { texts } = place(words, V, {
    badge: 'thumb.badgeTest',
    title: {
      style: {
        font: 'Audiowide',
        uppercase: true,
        letterSpacing: 4,
        color: T,
        stroke: _mix(A, BLACK, 0.6),
        strokeW: 4,
        ...shadow(A, 0.45, 0),
      },
      width: 0.9,
      size: [130, 170],
    },
    strap: {
      style: { font: 'Teko', bold: true, uppercase: true, letterSpacing: 12, color: A, ...shadow(A, 0.4, 0) },
      width: 0.7,
      size: [60, 80],
    },
    cy: [360, 1100],
    gap: [14, 30],
  });
  // Its y is the cy of the words, so both have to move together. The wide frame reaches from 60 to
  // 660, the upright one from 650 to 1550.
  const sight = V ? { y: 1100, w: 980, h: 900, lineW: 6 } : { y: 360, w: 1180, h: 600, lineW: 4 };
  // In the wide picture the gauge ends at 590 + 64 = 654, just inside the frame's lower edge. In
  // the upright one it ends at 520 + 110 = 630, above the frame's top.
  const dial = V ? { x: 540, y: 520, r: 110, lineW: 7 } : { x: 1130, y: 590, r: 64, lineW: 5 };
  return [
    fullScrim(V, 'bottom', B, [0.45, 0.8]),
    deco({ type: 'hud', x: cx, ...sight, color: A }),
    deco({ type: 'gauge', ...dial, color: A, opacity: 0.9 }),
    ...texts,
  ];
}

/**
 * A serif title below a widely spaced strap, with a thin frame around the whole picture.
 */
export function _buildLifeElegant(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { W, H, cx } = _geom(V);
  const { texts, bottom } = place(words, V, {
    badge: 'thumb.badgeLifestyle',
    title: {
      style: { font: 'Playfair Display', italic: true, bold: true, color: T, ...shadow(BLACK, 0.3, 0.05) },
      width: 0.85,
      size: [150, 190],
    },
    strap: {
      style: {
        font: 'Montserrat',
        bold: true,
        uppercase: true,
        letterSpacing: 14,
        color: A,
        ...shadow(BLACK, 0.3, 0.04),
      },
      width: 0.7,
      size: [30, 44],
    },
    isStrapAbove: true,
    cy: [430, 1180],
    gap: [16, 30],
  });
  // The same distance on all four sides. A picture of 1280 by 720 gets a frame of 1212 by 652,
  // centred on the picture.
  const margin = V ? 60 : 34;
  // The frame takes the text colour at reduced strength, so it changes with the user's colours.
  const frame = { w: W - 2 * margin, h: H - 2 * margin, color: _rgba(T, 0.75), lineW: V ? 4 : 3 };
  return [
    fullScrim(V, 'bottom', B, [0.05, 0.82]),
    deco({ type: 'rect', x: cx, y: H / 2, ...frame, fill: '' }),
    bar(A, V ? [cx, bottom + 50, 160, 3] : [cx, bottom + 26, 120, 3]),
    ...texts,
  ];
}

/**
 * The one builder here without a scrim: the back colour goes into the strap's plate, the title's
 * shadow and a blob instead.
 */
export function _buildLifePastel(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { texts } = place(words, V, {
    badge: 'thumb.badgeVlog',
    title: {
      style: { font: 'Pacifico', color: T, stroke: A, strokeW: 4, ...shadow(B, 0.05, 0.08) },
      width: 0.9,
      size: [150, 200],
      rotate: -4,
    },
    strap: {
      style: {
        font: 'Montserrat',
        bold: true,
        uppercase: true,
        letterSpacing: 4,
        color: WHITE,
        bg: B,
        bgShape: 'pill',
        bgPad: 0.7,
        ...shadow(BLACK, 0.12, 0.04),
      },
      width: 0.6,
      size: [36, 50],
    },
    cy: [360, 1120],
    gap: [16, 30],
  });
  // Takes pairs as place does, so each blob is written once for both formats.
  const blob = (x: Both, y: Both, r: Both, color: string, opacity: number, seed: number): ThumbElement => {
    const i = V ? 1 : 0;
    return deco({ type: 'blob', x: x[i], y: y[i], r: r[i], color, opacity, seed });
  };
  // The blobs may run over the edge. The first one in the wide picture, at 170, 130 with a radius
  // of 190, reaches past the left and upper sides. The yellow one has a fixed colour and doesn't
  // follow the user's.
  return [
    blob([170, 220], [130, 420], [190, 260], A, 0.75, 3),
    blob([1150, 880], [620, 1560], [220, 300], B, 0.6, 8),
    blob([1120, 900], [110, 520], [90, 120], '#ffe36b', 0.7, 5),
    ...texts,
  ];
}

/**
 * Comic letters with two outlines and a raised edge. The strap is turned against the title and
 * moved to the right, so the two don't look like one straight block.
 */
export function _buildVlogComic(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { texts } = place(words, V, {
    badge: 'thumb.badgeNewEpisode',
    title: {
      style: {
        font: 'Bangers',
        uppercase: true,
        letterSpacing: 3,
        color: A,
        stroke: BLACK,
        strokeW: 9,
        stroke2: T,
        stroke2W: 8,
        extrude: 0.06,
        extrudeColor: BLACK,
        extrudeAngle: 60,
        ...shadow(BLACK, 0.12, 0.06),
      },
      size: [190, 230],
      rotate: -6,
    },
    strap: {
      style: {
        font: 'Caveat',
        bold: true,
        color: T,
        bg: B,
        bgShape: 'tag',
        bgPad: 0.35,
        ...shadow(BLACK, 0.12, 0.05),
      },
      width: 0.7,
      size: [62, 80],
      rotate: 3,
      off: [120, 60],
    },
    cy: [350, 1100],
    gap: [10, 24],
  });
  // Sits in the upper right part in both formats, behind the words.
  const dots = V
    ? { x: 840, y: 420, w: 460, h: 460, step: 28 }
    : { x: 1100, y: 140, w: 360, h: 260, step: 22 };
  const arrow = V ? { x: 300, y: 1480, len: 280, width: 56 } : { x: 230, y: 600, len: 220, width: 44 };
  // Order matters here: the arrow comes after the texts and so may lie over them, while the dots
  // stay beneath.
  return [
    fullScrim(V, 'bottom', B, [0.05, 0.55]),
    deco({ type: 'dots', ...dots, color: A, corner: 'tl' }),
    ...texts,
    deco({ type: 'arrow', ...arrow, rotate: -30, color: A, stroke: BLACK }),
  ];
}

/** The accent and the back colour are those of the badge and of the paper. */
export function _buildVlogPaper(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx } = _geom(V);
  // One width for the paper, the room for the words and the places of the tapes. Change it here
  // and all three follow.
  const sheet = V ? 900 : 760;
  // The title's share takes a fixed margin off the sheet: 760 − 100 = 660 px wide, 900 − 120 = 780
  // px upright. The strap leans the other way and is moved to the right, like a label stuck on.
  const { texts, top, bottom } = place(words, V, {
    badge: 'thumb.badgeVlog',
    room: sheet,
    title: {
      style: { font: 'Caveat', bold: true, color: T, shadow: false },
      width: 1 - (V ? 120 : 100) / sheet,
      size: [150, 190],
      rotate: -3,
    },
    strap: {
      style: {
        font: 'Montserrat',
        bold: true,
        uppercase: true,
        letterSpacing: 3,
        color: WHITE,
        bg: A,
        bgPad: 0.5,
        ...shadow(BLACK, 0.14, 0.05),
      },
      width: 0.8,
      size: [34, 46],
      rotate: 4,
      off: [160, 120],
    },
    cy: [380, 1120],
    gap: [26, 50],
  });
  // The sheet is as high as the stacked words plus a border, so it fits one line as well as three.
  const h = bottom - top + (V ? 200 : 110);
  // A little above the middle of the words, which leaves more paper on top for the tapes. In the
  // wide picture 67 px stay free above the words and 43 below; in the upright one 120 and 80.
  const y = (top + bottom) / 2 - (V ? 20 : 12);
  // The side is −1 for left and 1 for right. On the wide sheet a strip stands 0.42 × 760 ≈ 319 px
  // from the middle, and 6 px below the upper edge as it is before the paper is turned.
  const tape = (side: number, rotate: number): ThumbElement =>
    deco({
      type: 'tape',
      x: cx + side * 0.42 * sheet,
      y: y - h / 2 + 6,
      w: V ? 200 : 150,
      h: V ? 56 : 42,
      color: _rgba(A, 0.6),
      rotate,
    });
  // The scrim is black here because the back colour belongs to the paper. The tapes come after the
  // paper, which would cover them otherwise.
  return [
    fullScrim(V, 'bottom', BLACK, [0.05, 0.45]),
    deco({ type: 'paper', x: cx, y, w: sheet, h, color: B, seed: 4, rotate: -3 }),
    tape(-1, -35),
    tape(1, 30),
    ...texts,
  ];
}

/** A title of one part is cut after half of its words. */
function twoLines(words: string): [string, string] {
  // Parts that the user separated win over a cut by words; the first two are taken and the rest is
  // left to the caller.
  const [first, second] = _parts(words);
  if (second) return [first, second];
  const all = mainPart(words).split(/\s+/);
  // Rounded up, so the first line is never the shorter one in words: three become two and one. One
  // word gives an empty second line.
  const half = Math.ceil(all.length / 2);
  return [all.slice(0, half).join(' '), all.slice(half).join(' ')];
}

/**
 * Two giant lines, one filled and one in outline, and a small plate for what is left of the title.
 */
export function _buildBoldGiant(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx, w: width } = _geom(V);
  const [first, second] = twoLines(words);
  // A title of four parts puts the third and the fourth on the plate, with a dot between them.
  const small = _parts(words).slice(2).join(' • ');
  const giant: Style = { font: 'Anton', uppercase: true, letterSpacing: 2, lineHeight: 1 };
  // Each giant line is fitted by itself with these same limits, so lines of unlike length needn't
  // end up with the same size.
  const fit = { width, size: V ? 330 : 250, lines: 1 };
  // The fill is fully transparent, so the picture shows through the letters and just the stroke
  // draws them.
  const outline = { color: 'rgba(0,0,0,0)', stroke: T, strokeW: V ? 6 : 5, shadow: false };
  const plate = { font: 'Montserrat', bold: true, uppercase: true, letterSpacing: 4, bg: A, bgPad: 0.5 };
  const texts = [fitted(first, cx, { ...giant, color: T, ...shadow(BLACK, 0.12, 0.04) }, fit)];
  // An empty line is left out, since it would still take part in the stacking.
  if (second) texts.push(fitted(second, cx, { ...giant, ...outline }, fit));
  if (small) {
    const smallFit = { width: width * 0.7, size: V ? 52 : 38, lines: 1 };
    texts.push(fitted(small, cx, { ...plate, color: WHITE, shadow: false }, smallFit));
  }
  // Done once all lines are in the list, because the block is centred as a whole. The bar then
  // stands a fixed distance above its top edge.
  const { top } = _stack(texts, V ? 1100 : 370, V ? 10 : 4);
  return [
    fullScrim(V, 'bottom', B, [0.3, 0.85]),
    bar(A, V ? [cx - 380, top - 40, 140, 14] : [cx - 470, top - 22, 110, 10]),
    ...texts,
  ];
}

/**
 * A title on one line, with fading outlines of itself below. The echoes copy the finished title,
 * so they have to be made after place.
 */
export function _buildBoldEcho(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { title, texts } = place(words, V, {
    badge: 'thumb.badgeWatch',
    title: {
      style: {
        font: 'Bebas Neue',
        uppercase: true,
        letterSpacing: 4,
        lineHeight: 0.95,
        color: T,
        ...shadow(BLACK, 0.12, 0.03),
      },
      size: [230, 260],
      lines: 1,
    },
    strap: {
      style: {
        font: 'Montserrat',
        bold: true,
        uppercase: true,
        letterSpacing: 6,
        color: B,
        bg: A,
        bgPad: 0.6,
        shadow: false,
      },
      width: 0.6,
      size: [34, 48],
    },
    isStrapAbove: true,
    cy: [300, 1000],
    gap: [22, 40],
  });
  // Title and echoes all get this twin value, which ties the copies to their original in the data.
  title.twin = 'title';
  const { t, x, y } = title;
  const outline = { color: 'rgba(0,0,0,0)', stroke: A, strokeW: V ? 3 : 2.5, shadow: false };
  // The step is a fifth of the fitted size, so the spacing keeps its proportion when a long title
  // shrinks. At size 100 the echoes stand 80, 60, 40 and 20 px lower, with opacities of 0.17,
  // 0.34, 0.51 and 0.68.
  const echoes = [4, 3, 2, 1].map((k) =>
    _styled(
      t.content,
      x,
      y + k * 0.2 * t.size,
      { ...t, ...outline },
      { opacity: 0.85 - 0.17 * k, twin: 'title' },
    ),
  );
  // The echoes go before the texts, so the filled title covers the parts that overlap it.
  return [fullScrim(V, 'bottom', B, [0.35, 0.88]), ...echoes, ...texts];
}

/**
 * Words on a pane of glass, with two coloured blobs behind it that show at its edges.
 */
export function _buildBoldGlass(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx } = _geom(V);
  const pane = V ? 940 : 1000;
  // Making the pane the room keeps the words inside it: the wide title gets 1000 − 110 = 890 px,
  // and the strap 0.7 × 1000 = 700.
  const { texts, top, bottom } = place(words, V, {
    badge: 'thumb.badgeNewEpisode',
    room: pane,
    title: {
      style: {
        font: 'Unbounded',
        bold: true,
        uppercase: true,
        color: WHITE,
        gradient: _mix(A, WHITE, 0.35),
        ...shadow(A, 0.35, 0),
      },
      width: 1 - (V ? 120 : 110) / pane,
      size: [110, 150],
    },
    strap: {
      style: { font: 'Syne', bold: true, uppercase: true, letterSpacing: 8, color: T, shadow: false },
      width: 0.7,
      size: [30, 42],
    },
    isStrapAbove: true,
    cy: [380, 1120],
    gap: [18, 34],
  });
  // Placed by hand near two opposite corners of the pane, at the upper left and the lower right.
  const [first, second] = V
    ? [
        { x: 260, y: 900, r: 260 },
        { x: 840, y: 1340, r: 220 },
      ]
    : [
        { x: 300, y: 230, r: 170 },
        { x: 980, y: 520, r: 150 },
      ];
  // The border is shared by top and bottom, as the pane is centred between the edges of the stack:
  // 45 px each in the wide picture, 75 in the upright one.
  const h = bottom - top + (V ? 150 : 90);
  return [
    fullScrim(V, 'bottom', B, [0.1, 0.6]),
    deco({ type: 'blob', ...first, color: A, opacity: 0.85, seed: 2 }),
    deco({ type: 'blob', ...second, color: '#00e5ff', opacity: 0.7, seed: 6 }),
    deco({ type: 'glass', x: cx, y: (top + bottom) / 2, w: pane, h, radius: V ? 44 : 32 }),
    ...texts,
  ];
}

/**
 * An id is also the key under which the user's colours are kept, so after a change of id colorsOf
 * falls back to the colours given here. Filter and vignette reach the picture when a template is
 * chosen, but not when the title is retyped.
 */
export const category: ThumbTemplate[] = [
  {
    id: 'moto-race',
    section: 'moto',
    nameKey: 'thumbTpl.motoRace',
    ico: '🏁',
    filter: 'contrast(1.25) saturate(1.3)',
    vignette: 0.55,
    colors: ['#e50914', '#ffffff', '#0a0a0a'],
    ...inBoth(_buildMotoRace),
  },
  {
    id: 'moto-garage',
    section: 'moto',
    nameKey: 'thumbTpl.motoGarage',
    ico: '🔧',
    filter: 'contrast(1.3) saturate(0.85) brightness(0.9)',
    vignette: 0.75,
    colors: ['#ffb400', '#ffffff', '#111111'],
    ...inBoth(_buildMotoGarage),
  },
  {
    id: 'moto-hud',
    section: 'moto',
    nameKey: 'thumbTpl.motoHud',
    ico: '🛰️',
    filter: 'contrast(1.2) saturate(1.1) brightness(0.85)',
    vignette: 0.6,
    colors: ['#00e5ff', '#ffffff', '#02101a'],
    ...inBoth(_buildMotoHud),
  },
  {
    id: 'life-elegant',
    section: 'life',
    nameKey: 'thumbTpl.lifeElegant',
    ico: '🌿',
    filter: 'brightness(1.05) contrast(1.05) saturate(0.95) sepia(0.12)',
    vignette: 0.4,
    colors: ['#f3d9b1', '#ffffff', '#1b1410'],
    ...inBoth(_buildLifeElegant),
  },
  {
    id: 'life-pastel',
    section: 'life',
    nameKey: 'thumbTpl.lifePastel',
    ico: '🌸',
    filter: 'brightness(1.1) contrast(0.95) saturate(1.15)',
    vignette: 0,
    colors: ['#ff8fb1', '#ffffff', '#7b4dff'],
    ...inBoth(_buildLifePastel),
  },
  {
    id: 'vlog-comic',
    section: 'vlog',
    nameKey: 'thumbTpl.vlogComic',
    ico: '🎤',
    filter: 'contrast(1.2) saturate(1.4)',
    vignette: 0.35,
    colors: ['#ffd400', '#ffffff', '#111111'],
    ...inBoth(_buildVlogComic),
  },
  {
    id: 'vlog-paper',
    section: 'vlog',
    nameKey: 'thumbTpl.vlogPaper',
    ico: '📝',
    filter: 'brightness(1.05) contrast(1.1)',
    vignette: 0.3,
    colors: ['#ff5a5f', '#1d1d1f', '#fffaf0'],
    ...inBoth(_buildVlogPaper),
  },
  {
    id: 'bold-giant',
    section: 'bold',
    nameKey: 'thumbTpl.boldGiant',
    ico: '🅰️',
    filter: 'contrast(1.25) saturate(1.1) brightness(0.9)',
    vignette: 0.6,
    colors: ['#ff3b30', '#ffffff', '#000000'],
    ...inBoth(_buildBoldGiant),
  },
  {
    id: 'bold-echo',
    section: 'bold',
    nameKey: 'thumbTpl.boldEcho',
    ico: '〰️',
    filter: 'contrast(1.2) saturate(1.2) brightness(0.88)',
    vignette: 0.6,
    colors: ['#00d5b0', '#ffffff', '#0b0c10'],
    ...inBoth(_buildBoldEcho),
  },
  {
    id: 'bold-glass',
    section: 'bold',
    nameKey: 'thumbTpl.boldGlass',
    ico: '🔳',
    filter: 'contrast(1.15) saturate(1.3)',
    vignette: 0.45,
    colors: ['#7b2ff7', '#ffffff', '#0a0716'],
    ...inBoth(_buildBoldGlass),
  },
];
