// Templates for quiet films about life and places.
import type { Colours, ThumbElement } from '../document/types';
import { _geom, bar, deco, fullScrim, inBoth, shadow, translucent } from './compose';
import type { ThumbTemplate } from './types';
import { BLACK, place, WHITE, type Both } from './block';

function _buildLifeElegant(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  const margin = V ? 60 : 34;
  const frame = { w: W - 2 * margin, h: H - 2 * margin, color: translucent(T, 0.75), lineW: V ? 4 : 3 };
  return [
    fullScrim(V, 'bottom', B, [0.05, 0.82]),
    deco({ type: 'rect', x: cx, y: H / 2, ...frame, fill: '' }),
    bar(A, V ? [cx, bottom + 50, 160, 3] : [cx, bottom + 26, 120, 3]),
    ...texts,
  ];
}

function _buildLifePastel(words: string, [A, T, B]: Colours, V: boolean): ThumbElement[] {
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
  const blob = (x: Both, y: Both, r: Both, color: string, opacity: number, seed: number): ThumbElement => {
    const i = V ? 1 : 0;
    return deco({ type: 'blob', x: x[i], y: y[i], r: r[i], color, opacity, seed });
  };
  return [
    blob([170, 220], [130, 420], [190, 260], A, 0.75, 3),
    blob([1150, 880], [620, 1560], [220, 300], B, 0.6, 8),
    blob([1120, 900], [110, 520], [90, 120], '#ffe36b', 0.7, 5),
    ...texts,
  ];
}

export const life: ThumbTemplate[] = [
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
];
