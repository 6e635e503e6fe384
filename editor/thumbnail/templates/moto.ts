// Templates for cars and bikes.
import { _mix } from '../../text/painting/layers';
import type { Colours, ThumbElement } from '../document/types';
import { _geom, bar, deco, fullScrim, inBoth, shadow } from './compose';
import type { ThumbTemplate } from './types';
import { BLACK, place, WHITE } from './block';

/**
 * The ground comes first in the list and the texts last, so the words lie over scrim, streaks and
 * flags. Every pair handed to place, such as cy [380, 1120], holds the wide value first and the
 * upright one second.
 */
function _buildMotoRace(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  // The height is three cells in both formats, 84 / 28 and 120 / 40, so no row of the checker is
  // cut. Change h and cell together. The const assertion keeps type as the literal 'checker'
  // instead of a plain string.
  const flag = { type: 'checker', w: V ? 760 : 620, h: V ? 120 : 84, cell: V ? 40 : 28 } as const;
  // Shared by both flags, so that they stay parallel. Their centres mirror each other across the
  // middle: 200 + 1080 = 1280 in the wide picture, 300 + 780 = 1080 in the upright one.
  const turned = { rotate: -12, opacity: 0.95 };
  // The y repeats the cy pair given to place above, which keeps the streaks centred on the words;
  // move both together. The fixed seed gives the same 40 streaks each time.
  const streaks = { y: V ? 1120 : 380, w: W, h: V ? 1300 : 720, count: 40, seed: 11 };
  return [
    fullScrim(V, 'bottom', B, [0.15, 0.85]),
    deco({ type: 'speed', x: cx, ...streaks, color: WHITE, opacity: 0.2 }),
    deco({ ...flag, x: V ? 300 : 200, y: V ? 330 : 90, ...turned }),
    deco({ ...flag, x: V ? 780 : 1080, y: V ? 1570 : 650, ...turned }),
    ...texts,
  ];
}

function _buildMotoGarage(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
  const { W, cx } = _geom(V);
  // The bottom of the placed block is needed below, where the accent bar hangs 22 px under it, or
  // 40 px in the upright picture. A longer title therefore takes the bar along.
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
  // What the two warning tapes have in common; each call adds its own height, place and band
  // width. With h 56 around y 662, the lower tape of the wide picture covers 634 to 690.
  const stripes = { type: 'stripes', x: cx, w: W, color: A, color2: '#111111', angle: 45 } as const;
  return [
    fullScrim(V, 'bottom', B, [0.35, 0.9]),
    deco({ ...stripes, y: V ? 1560 : 662, h: V ? 90 : 56, band: V ? 60 : 44 }),
    deco({ ...stripes, y: V ? 300 : 30, h: V ? 60 : 28, band: V ? 50 : 30 }),
    bar(A, V ? [cx, bottom + 40, 600, 8] : [cx, bottom + 22, 520, 6]),
    ...texts,
  ];
}

function _buildMotoHud(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  // Centred on the same heights as the texts, 360 and 1100, and 100 px narrower than the picture,
  // which leaves 50 px free on each side.
  const sight = V ? { y: 1100, w: 980, h: 900, lineW: 6 } : { y: 360, w: 1180, h: 600, lineW: 4 };
  // In the wide picture the dial sits inside the lower right corner of the sight: 1130 + 64 = 1194
  // against its edge at 1230. Upright it stands above the sight, ending at 520 + 110 = 630 where
  // the sight begins at 650.
  const dial = V ? { x: 540, y: 520, r: 110, lineW: 7 } : { x: 1130, y: 590, r: 64, lineW: 5 };
  return [
    fullScrim(V, 'bottom', B, [0.45, 0.8]),
    deco({ type: 'hud', x: cx, ...sight, color: A }),
    deco({ type: 'gauge', ...dial, color: A, opacity: 0.9 }),
    ...texts,
  ];
}

/**
 * The colours are read by position as accent, title and back colour, so their order matters.
 * Neither build nor buildV is written out here: inBoth supplies the two from one builder.
 */
export const moto: ThumbTemplate[] = [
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
];
