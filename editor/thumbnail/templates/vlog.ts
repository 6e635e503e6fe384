// Templates for vlogs: a comic, and a sheet from a notebook.
import type { Colours, ThumbElement } from '../document/types';
import { _geom, deco, fullScrim, inBoth, shadow, translucent } from './compose';
import type { ThumbTemplate } from './types';
import { BLACK, place, WHITE } from './block';

/**
 * The arrow follows the texts in the list and so may lie over them, while scrim and dots come
 * before and stay behind. The back colour B serves twice, for the scrim and for the tag under the
 * strap.
 */
function _buildVlogComic(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  // Both patches keep to the upper right: x 920 to 1280 and y 10 to 270 in the wide picture, x 610
  // to 1070 and y 190 to 650 in the upright one.
  const dots = V
    ? { x: 840, y: 420, w: 460, h: 460, step: 28 }
    : { x: 1100, y: 140, w: 360, h: 260, step: 22 };
  const arrow = V ? { x: 300, y: 1480, len: 280, width: 56 } : { x: 230, y: 600, len: 220, width: 44 };
  return [
    fullScrim(V, 'bottom', B, [0.05, 0.55]),
    deco({ type: 'dots', ...dots, color: A, corner: 'tl' }),
    ...texts,
    deco({ type: 'arrow', ...arrow, rotate: -30, color: A, stroke: BLACK }),
  ];
}

/** The accent and the back colour are those of the badge and of the paper. */
function _buildVlogPaper(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { cx } = _geom(V);
  // The width of the paper is also the room for the words. The title's share of it, 1 - 100 / 760
  // or about 0.87, leaves 660 px for letters and 100 px of bare paper.
  const sheet = V ? 900 : 760;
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
  // The paper is cut to the placed words, so place has to run first. A block from 250 to 510 gives
  // h = 260 + 110 = 370 and y = 380 - 12 = 368: the sheet spans 183 to 553, with 67 px above the
  // words and 43 below.
  const h = bottom - top + (V ? 200 : 110);
  const y = (top + bottom) / 2 - (V ? 20 : 12);
  // Side is -1 for the left strip and 1 for the right. Each is centred 0.42 of the sheet's width
  // from the middle, about 319 of 380 px, and 6 px below the top edge, reckoned on the sheet
  // before its turn.
  const tape = (side: number, rotate: number): ThumbElement =>
    deco({
      type: 'tape',
      x: cx + side * 0.42 * sheet,
      y: y - h / 2 + 6,
      w: V ? 200 : 150,
      h: V ? 56 : 42,
      color: translucent(A, 0.6),
      rotate,
    });
  // The scrim is black here because B already colours the paper. The strips come after the sheet
  // they hold, and the words after both.
  return [
    fullScrim(V, 'bottom', BLACK, [0.05, 0.45]),
    deco({ type: 'paper', x: cx, y, w: sheet, h, color: B, seed: 4, rotate: -3 }),
    tape(-1, -35),
    tape(1, 30),
    ...texts,
  ];
}

export const vlog: ThumbTemplate[] = [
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
];
