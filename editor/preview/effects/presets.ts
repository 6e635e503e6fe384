// The colour filters, motion effects and particle overlays that a clip can have.
import { entries, finder, textKeys, type DescribedRow } from '../catalogue';

interface FilterPreset extends DescribedRow {
  /** For a surface's `filter`; blurs in project pixels. */
  filter: string;
}

const FILTERS = {
  '': ['⭕', ''],
  vivid: ['🌈', 'saturate(1.45) contrast(1.12)'],
  warm: ['🌅', 'sepia(0.35) saturate(1.25) brightness(1.03)'],
  cold: ['❄️', 'hue-rotate(15deg) saturate(1.1) brightness(1.02)'],
  bw: ['⬛', 'grayscale(1) contrast(1.15)'],
  vintage: ['📼', 'sepia(0.6) contrast(0.95) brightness(1.05) saturate(0.85)'],
  cinema: ['🎬', 'contrast(1.2) saturate(0.9) brightness(0.97)'],
  dream: ['💭', 'blur(1.5px) brightness(1.1) saturate(1.2)'],
  night: ['🌙', 'brightness(0.8) hue-rotate(30deg) saturate(0.8)'],
  workshop: ['🔧', 'contrast(1.15) saturate(1.1) brightness(1.05)'],
  neon: ['💜', 'saturate(1.9) contrast(1.25) hue-rotate(-8deg) brightness(1.05)'],
  'teal-orange': ['🎞️', 'sepia(0.25) hue-rotate(-12deg) saturate(1.5) contrast(1.18)'],
  moody: ['🌫️', 'brightness(0.88) contrast(1.22) saturate(0.75)'],
  washed: ['🕊️', 'brightness(1.12) contrast(0.85) saturate(0.8)'],
  punch: ['👊', 'contrast(1.35) saturate(1.6) brightness(1.02)'],
  vhs: ['📺', 'contrast(1.1) saturate(1.35) blur(0.6px) sepia(0.15) brightness(1.05)'],
  comic: ['💥', 'saturate(2.4) contrast(1.7) brightness(1.05)'],
  goldenhour: ['🌇', 'sepia(0.35) saturate(1.4) contrast(1.1) brightness(1.06) hue-rotate(-10deg)'],
  cyberpunk: ['🌃', 'saturate(2) contrast(1.3) hue-rotate(-25deg) brightness(1.05)'],
  noir: ['🕵️', 'grayscale(1) contrast(1.45) brightness(0.95)'],
  sunset: ['🌆', 'sepia(0.4) saturate(1.5) hue-rotate(-18deg) contrast(1.08) brightness(1.04)'],
  icy: ['🧊', 'hue-rotate(20deg) saturate(1.15) brightness(1.08) contrast(1.05)'],
  matrix: ['🟩', 'sepia(1) hue-rotate(60deg) saturate(2) contrast(1.2) brightness(0.95)'],
  pastel: ['🎀', 'saturate(0.85) brightness(1.1) contrast(0.9) sepia(0.12)'],
  popart: ['🎭', 'saturate(2.8) contrast(1.5) hue-rotate(10deg)'],
  oldphoto: ['🖼️', 'sepia(0.85) contrast(1.1) brightness(1.02) saturate(0.7)'],
  infrared: ['🩸', 'hue-rotate(180deg) saturate(1.6) contrast(1.2)'],
} as const;

const MOTIONS = {
  none: '⭕',
  punchin: '💥',
  punchout: '🔙',
  zoomhit: '🥊',
  shake: '📳',
  pulse: '💓',
  wobble: '🛥️',
  glitch: '📉',
  rgb: '🔴',
  grain: '🎞️',
  vhslines: '📼',
  mirror: '🪞',
  zoompulse: '🔍',
  bounce: '🏀',
  swing: '🎪',
  heartbeat: '❤️',
  strobe: '⚡',
  kenburns: '🎥',
  float: '🎈',
  handheld: '📹',
  spin: '🌀',
  glidex: '↔️',
  glidey: '↕️',
  driftdiag: '🔀',
  dolly: '📽️',
};

const OVERLAYS = {
  none: '⭕',
  snow: '❄️',
  rain: '🌧️',
  bokeh: '🫧',
  sparks: '🔥',
  confetti: '🎉',
  bubbles: '💧',
  lightleak: '🌅',
  hearts: '💗',
  stars: '✨',
  fireflies: '🪲',
  petals: '🌸',
  fog: '🌫️',
  rec: '⏺️',
  fire: '🔥',
  fireworks: '🎆',
  lensflare: '🔆',
  comicdots: '🟣',
  dust: '🌾',
  smoke: '💨',
  matrixrain: '🟢',
};

/** The first one, with an empty id, is no filter. */
export const presets: readonly FilterPreset[] = entries(FILTERS).map(([id, [ico, filter]]) => ({
  id,
  ico,
  filter,
  ...textKeys('effectFilter', id || 'none'),
}));

export const motion: readonly DescribedRow[] = entries(MOTIONS).map(([id, ico]) => ({
  id,
  ico,
  ...textKeys('effectMotion', id),
}));

export const overlays: readonly DescribedRow[] = entries(OVERLAYS).map(([id, ico]) => ({
  id,
  ico,
  ...textKeys('effectOverlay', id),
}));

export const presetById = finder(presets);
export const motionById = finder(motion);
export const overlayById = finder(overlays);
