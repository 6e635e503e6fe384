// Simple templates with large letters.
import { _mix } from '../../text/painting/layers';
import type { Colours, ThumbElement } from '../document/types';
import {
  _geom,
  _parts,
  _stack,
  _styled,
  bar,
  deco,
  fitted,
  fullScrim,
  inBoth,
  mainPart,
  shadow,
} from './compose';
import { HOLLOW } from './fit';
import type { ThumbTemplate } from './types';
import { BLACK, place, WHITE, type Style } from './block';

/** A title of one part is cut after half of its words. */
function twoLines(words: string): [string, string] {
  const [first, second] = _parts(words);
  if (second) return [first, second];
  const all = mainPart(words).split(/\s+/);
  // An odd word goes to the first line: five words become three and two. A single word leaves the
  // second line empty, and the builder then skips it.
  const half = Math.ceil(all.length / 2);
  return [all.slice(0, half).join(' '), all.slice(half).join(' ')];
}

function _buildBoldGiant(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx, w: width } = _geom(V);
  const [first, second] = twoLines(words);
  // The first two parts are the giant lines, so the small plate takes the third and later ones.
  // With fewer than three parts it is empty and no plate is made.
  const small = _parts(words).slice(2).join(' • ');
  const giant: Style = { font: 'Anton', uppercase: true, letterSpacing: 2, lineHeight: 1 };
  const fit = { width, size: V ? 330 : 250, lines: 1 };
  const outline = { color: HOLLOW, stroke: T, strokeW: V ? 6 : 5, shadow: false };
  const plate = { font: 'Montserrat', bold: true, uppercase: true, letterSpacing: 4, bg: A, bgPad: 0.5 };
  const texts = [fitted(first, cx, { ...giant, color: T, ...shadow(BLACK, 0.12, 0.04) }, fit)];
  if (second) texts.push(fitted(second, cx, { ...giant, ...outline }, fit));
  if (small) {
    const smallFit = { width: width * 0.7, size: V ? 52 : 38, lines: 1 };
    texts.push(fitted(small, cx, { ...plate, color: WHITE, shadow: false }, smallFit));
  }
  // The fitted texts were given no y. Stacking them around the block's middle comes before the
  // list is built, as the bar hangs on the resulting top edge.
  const { top } = _stack(texts, V ? 1100 : 370, V ? 10 : 4);
  return [
    fullScrim(V, 'bottom', B, [0.3, 0.85]),
    bar(A, V ? [cx - 380, top - 40, 140, 14] : [cx - 470, top - 22, 110, 10]),
    ...texts,
  ];
}

function _buildBoldEcho(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  // The title is the same object as the one in texts, so the mark reaches the returned element.
  // The echoes carry the same mark.
  title.twin = 'title';
  // Read after place has stacked the lines, so the echoes start from the title's final position
  // and its fitted size.
  const { t, x, y } = title;
  const outline = { color: HOLLOW, stroke: A, strokeW: V ? 3 : 2.5, shadow: false };
  // From the farthest to the nearest, so that nearer echoes lie over farther ones. At size 200, k
  // = 4 stands 160 px lower with an opacity of 0.17, and k = 1 stands 40 px lower with 0.68. The
  // outline is spread after the title's look, because it has to replace its colour and shadow.
  const echoes = [4, 3, 2, 1].map((k) =>
    _styled(
      t.content,
      x,
      y + k * 0.2 * t.size,
      { ...t, ...outline },
      { opacity: 0.85 - 0.17 * k, twin: 'title' },
    ),
  );
  return [fullScrim(V, 'bottom', B, [0.35, 0.88]), ...echoes, ...texts];
}

function _buildBoldGlass(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx } = _geom(V);
  // The width of the glass, and also the room for the words, so the two change together. Upright,
  // the title gets 940 − 120 = 820 px, which leaves 60 px on either side.
  const pane = V ? 940 : 1000;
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
  const [first, second] = V
    ? [
        { x: 260, y: 900, r: 260 },
        { x: 840, y: 1340, r: 220 },
      ]
    : [
        { x: 300, y: 230, r: 170 },
        { x: 980, y: 520, r: 150 },
      ];
  // The pane grows with the stacked texts. In the wide picture a stack from 250 to 510 gives 350
  // px, so 45 px stay free above and below.
  const h = bottom - top + (V ? 150 : 90);
  // The list runs from the bottom to the top: the blobs have to come before the glass, and the
  // words after it.
  return [
    fullScrim(V, 'bottom', B, [0.1, 0.6]),
    deco({ type: 'blob', ...first, color: A, opacity: 0.85, seed: 2 }),
    deco({ type: 'blob', ...second, color: '#00e5ff', opacity: 0.7, seed: 6 }),
    deco({ type: 'glass', x: cx, y: (top + bottom) / 2, w: pane, h, radius: V ? 44 : 32 }),
    ...texts,
  ];
}

/**
 * The colours stand in the order in which the builders take them apart: accent, text, back. inBoth
 * makes the wide and the upright build out of one builder, by its last argument.
 */
export const bold: ThumbTemplate[] = [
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
