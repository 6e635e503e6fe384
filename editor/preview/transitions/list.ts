// The transitions by name, as panels offer them.
import { I18N } from '../../i18n/i18n';
import { entries, finder, textKeys, type DescribedRow } from '../catalogue';

interface TransitionRow extends DescribedRow {
  /** Progress that the still on the tile shows, where the middle is one plain colour or hard to read. */
  stillAt?: number;
}

const ROWS = {
  none: { ico: '⭕' },
  fade: { ico: '◐' },
  black: { ico: '⬛', stillAt: 0.26 },
  white: { ico: '⬜', stillAt: 0.26 },
  'slide-left': { ico: '⬅' },
  'slide-right': { ico: '➡' },
  wipe: { ico: '▥' },
  zoom: { ico: '🔍', stillAt: 0.35 },
  iris: { ico: '◎' },
  blur: { ico: '💨', stillAt: 0.34 },
  spin: { ico: '🌀', stillAt: 0.32 },
  whip: { ico: '⚡' },
  pixel: { ico: '🟩', stillAt: 0.3 },
  flash: { ico: '✨', stillAt: 0.26 },
  barn: { ico: '🚪' },
  clock: { ico: '🕐' },
  blinds: { ico: '🎚️' },
  'slide-up': { ico: '⬆' },
  'slide-down': { ico: '⬇' },
  diamond: { ico: '🔶' },
  stretch: { ico: '↔️' },
  glitch: { ico: '📟' },
  shatter: { ico: '🧩' },
  cube: { ico: '🧊' },
  mosaic: { ico: '🟪' },
  warp: { ico: '🚀', stillAt: 0.45 },
  split: { ico: '🔪' },
  burn: { ico: '🔥' },
  flip: { ico: '🃏', stillAt: 0.3 },
  door: { ico: '📖', stillAt: 0.55 },
  tiles: { ico: '🔲' },
  spring: { ico: '🪀', stillAt: 0.12 },
  cards: { ico: '🗂️', stillAt: 0.2 },
  ink: { ico: '🖋️', stillAt: 0.2 },
  ripple: { ico: '🌊' },
  aperture: { ico: '📷', stillAt: 0.25 },
  leak: { ico: '🌅', stillAt: 0.4 },
  stripes: { ico: '▤', stillAt: 0.45 },
  punch: { ico: '🎯', stillAt: 0.4 },
  bars3: { ico: '🟥', stillAt: 0.45 },
  wheel: { ico: '🛞', stillAt: 0.45 },
  clapper: { ico: '🎬', stillAt: 0.4 },
  ribbons: { ico: '🎏', stillAt: 0.36 },
  shapes: { ico: '🔺', stillAt: 0.08 },
  comicBurst: { ico: '💥', stillAt: 0.2 },
  tape: { ico: '🚧', stillAt: 0.45 },
  lightning: { ico: '🌩️', stillAt: 0.4 },
  confetti: { ico: '🎉', stillAt: 0.45 },
  filmstrip: { ico: '🎞️' },
  circles: { ico: '🟡', stillAt: 0.42 },
  zigzag: { ico: '〰️', stillAt: 0.42 },
  speedLines: { ico: '💫', stillAt: 0.4 },
  brush: { ico: '🖌️', stillAt: 0.4 },
  dots: { ico: '🔵', stillAt: 0.42 },
  rgbSplit: { ico: '🌈', stillAt: 0.42 },
} satisfies Record<string, Pick<TransitionRow, 'ico' | 'stillAt'>>;

/** Each has a drawing, as the compiler sees to. */
export type TransitionId = Exclude<keyof typeof ROWS, 'none'>;

export const list: readonly TransitionRow[] = entries(ROWS).map(([id, row]) => ({
  id,
  ...row,
  ...textKeys('transition', id),
}));

export const byId = finder(list);
export const name = (row: DescribedRow): string => I18N.t(row.nameKey);
