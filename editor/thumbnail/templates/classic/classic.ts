// The classic templates: the whole title in plain letters, over bars, panels, frames and badges.
import { type TextKey } from '../../../i18n/i18n';
import type { Colours } from '../../document/types';
import type { ThumbTemplate } from '../types';
import { vlogBar, cinematic, magazine, travel, bold, modern, split, mono } from './lines';
import { slash, alert, shock, versus, banner, stamp } from './signs';
import { impact, neon, ticket, elegant, retro3d, marker } from './letters';
import type { Pair } from './kit';

const RED: Colours = ['#e50914', '#ffffff', '#0a0a0a'];
const TEAL = '#00d5b0';

type Row = [
  id: string,
  nameKey: TextKey,
  ico: string,
  filter: string,
  vignette: number,
  colors: Colours,
  compositions: Pair,
];

const ROWS: Row[] = [
  [
    'vlog-bar',
    'thumbTpl.vlogBar',
    '🎬',
    'brightness(1.1) contrast(1.15)',
    0.45,
    [TEAL, '#ffffff', '#000000'],
    vlogBar,
  ],
  [
    'cinematic',
    'thumbTpl.cinematic',
    '🎞️',
    'contrast(1.3) saturate(1.1) brightness(0.92)',
    0.75,
    ['#e50914', '#ffffff', '#000000'],
    cinematic,
  ],
  ['magazine', 'thumbTpl.magazine', '📰', '', 0.35, [TEAL, '#ffffff', '#0b0c10'], magazine],
  [
    'travel',
    'thumbTpl.travel',
    '📍',
    'contrast(1.2) saturate(1.4)',
    0.4,
    [TEAL, '#ffffff', '#000000'],
    travel,
  ],
  [
    'bold',
    'thumbTpl.bold',
    '🔥',
    'contrast(1.25) saturate(1.45)',
    0.6,
    ['#ff6a00', '#ffd400', '#000000'],
    bold,
  ],
  ['modern', 'thumbTpl.modern', '⬜', '', 0.4, [TEAL, '#ffffff', '#000000'], modern],
  [
    'split',
    'thumbTpl.split',
    '🟩',
    'brightness(1.05) contrast(1.12)',
    0.35,
    [TEAL, '#ffffff', '#062a25'],
    split,
  ],
  [
    'mono',
    'thumbTpl.mono',
    '◐',
    'grayscale(1) contrast(1.25)',
    0.55,
    ['#e50914', '#ffffff', '#000000'],
    mono,
  ],
  ['slash', 'thumbTpl.slash', '⚡', 'contrast(1.3) saturate(1.35)', 0.7, RED, slash],
  ['alert', 'thumbTpl.alert', '⚠️', 'contrast(1.28) saturate(1.2) brightness(0.95)', 0.65, RED, alert],
  ['shock', 'thumbTpl.shock', '😱', 'contrast(1.35) saturate(1.5)', 0.8, RED, shock],
  ['versus', 'thumbTpl.versus', '⚔️', 'contrast(1.25) saturate(1.3)', 0.55, RED, versus],
  ['banner', 'thumbTpl.banner', '🎗', 'brightness(1.06) contrast(1.2) saturate(1.25)', 0.5, RED, banner],
  ['stamp', 'thumbTpl.stamp', '🩸', 'contrast(1.3) saturate(1.15) brightness(0.94)', 0.7, RED, stamp],
  ['impact', 'thumbTpl.impact', '💥', 'contrast(1.3) saturate(1.4)', 0.65, RED, impact],
  [
    'neon',
    'thumbTpl.neon',
    '🌟',
    'contrast(1.3) saturate(1.6) brightness(0.9)',
    0.8,
    ['#ff1e6b', '#ffffff', '#05010f'],
    neon,
  ],
  ['ticket', 'thumbTpl.ticket', '🎫', 'contrast(1.2) saturate(1.1)', 0.55, RED, ticket],
  ['elegant', 'thumbTpl.elegant', '🕊', 'contrast(1.15) saturate(0.95) brightness(0.98)', 0.6, RED, elegant],
  [
    'retro3d',
    'thumbTpl.retro3d',
    '🕹️',
    'contrast(1.25) saturate(1.5)',
    0.6,
    ['#e50914', '#ffd400', '#0a0a0a'],
    retro3d,
  ],
  ['marker', 'thumbTpl.marker', '✍️', 'brightness(1.06) contrast(1.18) saturate(1.2)', 0.45, RED, marker],
];

export const classic: ThumbTemplate[] = ROWS.map(
  ([id, nameKey, ico, filter, vignette, colors, compositions]) => ({
    id,
    section: 'classic',
    nameKey,
    ico,
    filter,
    vignette,
    colors,
    ...compositions,
  }),
);
