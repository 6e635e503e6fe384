// Ready-made badges: short calls like "SUBSCRIBE" on a coloured ground, put into the film as texts.
import type { TextKey } from '../../i18n/i18n';
import type { TextPreset } from '../types';
import { joined } from './looks';

/**
 * Only the fields that badges often set for themselves stand at this level; everything else about
 * the text goes into `style`. `y`, `animIn` and `animOut` keep their types from `TextPreset`, so a
 * change there reaches the badges too.
 */
interface Look extends Pick<TextPreset, 'y' | 'animIn' | 'animOut'> {
  font: string;
  /**
   * In project pixels, before any scaling to fit the frame.
   */
  size: number;
  color: string;
  /** Empty: none. */
  bg: string;
  /** More fields of the text. */
  style?: Partial<TextPreset>;
}

/**
 * A look together with its id and the keys of its words. It holds keys instead of finished text,
 * so the words can follow the language.
 */
export interface Badge extends Look {
  /**
   * The look's key in `looks`, from which both text keys are built.
   */
  id: string;
  /**
   * Of the words that the badge itself shows.
   */
  textKey: TextKey;
  /** Of the tile's tooltip. */
  descKey: TextKey;
}

/**
 * Each look is a list of partial lines that `joined` merges into one object. The compiler accepts
 * a look that lacks a required field, so the first line of each gives `font`, `size`, `color` and
 * `bg` together. The merge is shallow: a second `style` in a later line would replace the first
 * instead of adding to it, which is why all style fields of a badge stand in one object. An
 * eight-digit colour ends in its opacity: `aa` in `rec` is 170 / 255, about two thirds. Negative
 * `y` lies above the middle of the frame, as in `rec`.
 */
const looks: Record<string, Partial<Look>[]> = {
  subscribe: [{ font: 'Arial Black', size: 70, color: '#ffffff', bg: '#cc0000' }],
  like: [{ font: 'Arial Black', size: 60, color: '#ffffff', bg: '#1a73e8' }],
  new: [{ font: 'Arial Black', size: 70, color: '#101010', bg: '#ffd400' }],
  warning: [{ font: 'Arial Black', size: 76, color: '#101010', bg: '#ffd400' }],
  live: [{ font: 'Arial Black', size: 64, color: '#ffffff', bg: '#cc0000' }],
  tutorial: [{ font: 'Arial Black', size: 64, color: '#ffffff', bg: '#00806a' }],
  step1: [{ font: 'Arial Black', size: 64, color: '#ffffff', bg: '#333333' }],
  top5: [{ font: 'Impact', size: 76, color: '#ffd400', bg: '#101010' }],
  sale50: [{ font: 'Impact', size: 90, color: '#ffffff', bg: '#cc0000' }],
  seedesc: [{ font: 'Arial Black', size: 54, color: '#ffffff', bg: '#5a2ca0' }],
  subBell: [
    { font: 'Arial Black', size: 66, color: '#ffffff', bg: '#e62117' },
    { style: { bgShape: 'pill', light: { type: 'shine' } } },
    { animIn: { type: 'pop', duration: 0.45 } },
    { animOut: { type: 'fade', duration: 0.3 } },
  ],
  bell: [
    { font: 'Arial Black', size: 58, color: '#101010', bg: '#ffd400' },
    { style: { bgShape: 'pill' }, animIn: { type: 'pop', duration: 0.45 } },
  ],
  proTip: [
    { font: 'Montserrat', size: 60, color: '#ffffff', bg: '#00897b' },
    { style: { bgShape: 'round', light: { type: 'shine' } } },
    { animIn: { type: 'slide-right', duration: 0.4 } },
  ],
  before: [
    { font: 'Anton', size: 72, color: '#ffffff', bg: '#37474f' },
    { style: { bgShape: 'slant', uppercase: true, letterSpacing: 4 } },
  ],
  after: [
    { font: 'Anton', size: 72, color: '#101010', bg: '#00e676' },
    { style: { bgShape: 'slant', uppercase: true, letterSpacing: 4 } },
  ],
  spoiler: [
    { font: 'Bangers', size: 70, color: '#ffffff', bg: '#c62828' },
    { style: { bgShape: 'brush', letterSpacing: 2 }, animIn: { type: 'shake', duration: 0.5 } },
  ],
  wow: [
    { font: 'Bangers', size: 150, color: '#ffe100', bg: '', y: 0 },
    {
      style: {
        stroke: '#101010',
        strokeW: 10,
        stroke2: '#ffffff',
        stroke2W: 8,
        extrude: 0.08,
        extrudeColor: '#d32f2f',
        skew: -8,
        shadow: false,
      },
    },
    { animIn: { type: 'pop', duration: 0.4 } },
  ],
  oops: [
    { font: 'Bangers', size: 70, color: '#ffffff', bg: '#ff6d00' },
    { style: { bgShape: 'round', skew: -6, letterSpacing: 2 } },
    { animIn: { type: 'shake', duration: 0.5 } },
  ],
  wrong: [
    { font: 'Arial Black', size: 64, color: '#ffffff', bg: '#d50000' },
    { style: { bgShape: 'pill' }, animIn: { type: 'shake', duration: 0.45 } },
  ],
  right: [
    { font: 'Arial Black', size: 64, color: '#ffffff', bg: '#00a152' },
    { style: { bgShape: 'pill' }, animIn: { type: 'pop', duration: 0.4 } },
  ],
  rating: [
    { font: 'Russo One', size: 72, color: '#ffd54f', bg: '#151515' },
    { style: { bgShape: 'round', gradient: '#ff8f00', gradMid: '#fff3b0', light: { type: 'shine' } } },
    { animIn: { type: 'zoom-out', duration: 0.5 } },
  ],
  hot: [
    { font: 'Bangers', size: 76, color: '#ffffff', bg: '#ff3d00' },
    { style: { bgShape: 'brush', skew: -8, letterSpacing: 3, light: { type: 'glow', color: '#ffab00' } } },
    { animIn: { type: 'pop', duration: 0.4 } },
  ],
  sold: [
    { font: 'Black Ops One', size: 74, color: '#ffffff', bg: '#b71c1c' },
    { style: { bgShape: 'box', stroke2: '#ffffff', stroke2W: 0, letterSpacing: 4, uppercase: true } },
    { animIn: { type: 'zoom-out', duration: 0.35 } },
  ],
  free: [
    { font: 'Arial Black', size: 70, color: '#101010', bg: '#76ff03' },
    { style: { bgShape: 'tag' }, animIn: { type: 'pop', duration: 0.4 } },
  ],
  tbc: [
    { font: 'Arial Black', size: 58, color: '#3e2723', bg: '#f9a825', y: 0.62 },
    { style: { bgShape: 'tag', italic: true, shadow: false } },
    { animIn: { type: 'slide-right', duration: 0.5 } },
  ],
  qa: [{ font: 'Montserrat', size: 64, color: '#ffffff', bg: '#6a1b9a', style: { bgShape: 'pill' } }],
  giveaway: [
    { font: 'Arial Black', size: 68, color: '#ffffff', bg: '#d81b60' },
    { style: { bgShape: 'pill', light: { type: 'shine' } }, animIn: { type: 'pop', duration: 0.45 } },
  ],
  rec: [
    { font: 'Consolas', size: 56, color: '#ff1744', bg: '#000000aa', y: -0.78 },
    {
      style: { bgShape: 'round', letterSpacing: 3, shadow: false, light: { type: 'glow', color: '#ff1744' } },
    },
  ],
  comment: [
    { font: 'Montserrat', size: 54, color: '#ffffff', bg: '#0277bd' },
    { style: { bgShape: 'round' }, animIn: { type: 'slide-right', duration: 0.4 } },
  ],
  part2: [
    { font: 'Bebas Neue', size: 84, color: '#ffffff', bg: '#212121', y: 0 },
    { style: { bgShape: 'slant', letterSpacing: 6, gradient: '#9e9e9e', uppercase: true } },
  ],
};

/**
 * The badges keep the order in which `looks` lists them, as its keys are not integer-like. The id
 * makes both keys: `top5` gives `stickerBadge.top5` and `stickerBadgeDesc.top5`. The casts keep
 * the compiler from noticing a key without a translation, so a new look needs both entries in the
 * language texts; the presets test looks for them. A misspelt or renamed id shows up there as
 * well.
 */
export const badges: readonly Badge[] = Object.entries(looks).map(([id, lines]) => ({
  id,
  textKey: `stickerBadge.${id}` as TextKey,
  descKey: `stickerBadgeDesc.${id}` as TextKey,
  ...joined<Look>(lines),
}));
