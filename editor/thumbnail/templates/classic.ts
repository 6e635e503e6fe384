// The classic templates: the whole title in plain letters, over bars, panels, frames and badges.
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Colours, FitRule, ThumbElement } from '../document/types';
import { FONT } from '../drawing/texts';
import { _rgba, _text, bar, deco, scrim } from './compose';
import { _blockH, _fitTitle, _measure, type Setting } from './fit';
import type { Compose, ThumbTemplate } from './types';

type Look = Partial<ThumbElement<'text'>>;

const PLAIN: Look = { stroke: '', strokeW: 0 };
const outline = (stroke: string, strokeW: number): Look => ({ stroke, strokeW });
const glow = (colour: string, glowSize: number): Look => ({ glow: colour, glowSize, shadow: false });

interface Title {
  /** The letters' size. */
  s: number;
  /** Of the widest line, and of all lines. */
  tw: number;
  bh: number;
  at(x: number, y: number, look: Look): ThumbElement;
}

/** Fitted as it is drawn; `mark` stands before it and isn't measured. */
function titleOf(
  words: string,
  [width, size, lines]: [number, number, number],
  setting: Setting = {},
  mark = '',
): Title {
  const { font = FONT, upper = false, spacing = 0 } = setting;
  const rule: FitRule = { width, size, lines };
  const fit = _fitTitle(words, rule, { font, upper, spacing });
  const base = { font, uppercase: upper, letterSpacing: spacing, size: fit.size, content: mark + fit.text };
  return {
    s: fit.size,
    tw: _measure(fit.text, fit.size, { font, upper, spacing }),
    bh: _blockH(fit),
    at: (x, y, look) => _text({ ...base, fit: rule, x, y, ...look }),
  };
}

const CAPS: Setting = { upper: true };

/** Small words of the template's own. */
const badge = (key: TextKey, x: number, y: number, size: number, color: string, more: Look = {}, mark = '') =>
  _text({
    content: mark + I18N.t(key),
    font: 'Bahnschrift',
    x,
    y,
    size,
    color,
    ...PLAIN,
    uppercase: true,
    ...more,
  });

const panel = (
  [x, y, w, h]: [number, number, number, number],
  color: string,
  lineW: number,
  fill: string,
  more: Partial<ThumbElement<'rect'>> = {},
): ThumbElement => deco({ type: 'rect', x, y, w, h, color, lineW, fill, ...more });

type Pair = Record<'build' | 'buildV', Compose>;

const vlogBar: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1080, 108, 1]);
    return [
      scrim('bottom', B, [0, 0.9], [640, 555, 1280, 330]),
      bar(A, [640, 500, Math.min(1120, title.tw + 40), 8], { radius: 4 }),
      title.at(640, 600, { color: T, ...outline(B, 3) }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [900, 140, 3]);
    const top = 1260 - title.bh / 2;
    return [
      scrim('bottom', B, [0, 0.92], [540, 1360, 1080, 1120]),
      bar(A, [540, top - 60, Math.min(920, title.tw + 40), 10], { radius: 5 }),
      title.at(540, 1260, { color: T, ...outline(B, 4) }),
    ];
  },
};

const cinematic: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1040, 90, 1], { font: 'Bahnschrift' });
    return [
      bar(B, [640, 44, 1280, 92]),
      bar(B, [640, 676, 1280, 92]),
      title.at(640, 360, { color: T, ...PLAIN }),
      bar(A, [640, 360 + 0.85 * title.s, 200, 6], { radius: 3 }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [900, 120, 3], { font: 'Bahnschrift' });
    return [
      bar(B, [540, 105, 1080, 210]),
      bar(B, [540, 1815, 1080, 210]),
      title.at(540, 1180, { color: T, ...PLAIN }),
      bar(A, [540, 1180 + title.bh / 2 + 60, 240, 8], { radius: 4 }),
    ];
  },
};

const magazine: Pair = {
  build: (words, [A, T, B]) => [
    scrim('left', B, [0.9, 0.35], [320, 360, 640, 720]),
    bar(A, [636, 360, 8, 720]),
    badge('thumb.badgeVlog', 320, 250, 40, A),
    titleOf(words, [540, 84, 1]).at(320, 360, { color: T, ...outline(B, 2) }),
  ],
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [880, 124, 3]);
    const top = 1320 - title.bh / 2;
    return [
      scrim('bottom', B, [0, 0.94], [540, 1420, 1080, 1000]),
      bar(A, [540, top - 165, 900, 8], { radius: 4 }),
      badge('thumb.badgeVlog', 540, top - 95, 52, A),
      title.at(540, 1320, { color: T, ...outline(B, 3) }),
    ];
  },
};

const travel: Pair = {
  build: (words, [A, T, B]) => [
    scrim('bottom', B, [0, 0.85], [640, 560, 1280, 320]),
    bar(A, [205, 150, 250, 74], { radius: 37 }),
    badge('thumb.badgeLocation', 205, 150, 34, B, {}, '📍 '),
    titleOf(words, [1040, 112, 1]).at(640, 588, { color: T, ...outline(B, 3) }),
  ],
  buildV: (words, [A, T, B]) => [
    scrim('bottom', B, [0, 0.88], [540, 1400, 1080, 1040]),
    bar(A, [300, 330, 330, 96], { radius: 48 }),
    badge('thumb.badgeLocation', 300, 330, 44, B, {}, '📍 '),
    titleOf(words, [880, 136, 3]).at(540, 1250, { color: T, ...outline(B, 4) }),
  ],
};

const bold: Pair = {
  build: (words, [A, T, B]) => [
    scrim('bottom', B, [0, 0.8], [640, 500, 1280, 440]),
    titleOf(words, [1120, 150, 1], CAPS).at(640, 560, {
      color: T,
      gradient: A,
      ...outline(B, 12),
      rotate: -2,
    }),
  ],
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [920, 200, 3], CAPS);
    const look = { color: T, gradient: A, ...outline(B, Math.round(title.s / 12)), rotate: -2 };
    return [scrim('bottom', B, [0, 0.85], [540, 1330, 1080, 1180]), title.at(540, 1210, look)];
  },
};

/** The only upright one whose title stands above. */
const modern: Pair = {
  build: (words, [A, T, B]) => [
    scrim('top', B, [0, 0.7], [640, 130, 1280, 260]),
    badge('thumb.badgeNewEpisode', 640, 210, 34, A),
    bar(A, [640, 250, 360, 5], { radius: 3 }),
    titleOf(words, [1000, 104, 1], { font: 'Bahnschrift' }).at(640, 330, { color: T, ...PLAIN }),
  ],
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [900, 132, 3], { font: 'Bahnschrift' });
    return [
      scrim('top', B, [0, 0.78], [540, 380, 1080, 760 + title.bh]),
      badge('thumb.badgeNewEpisode', 540, 330, 46, A),
      bar(A, [540, 400, 420, 6], { radius: 3 }),
      title.at(540, 470 + title.bh / 2, { color: T, ...PLAIN }),
    ];
  },
};

const split: Pair = {
  build: (words, [A, T, B]) => [
    panel([315, 360, 590, 720], A, 0, _rgba(B, 0.82)),
    bar(A, [606, 360, 10, 720]),
    titleOf(words, [560, 90, 1]).at(315, 360, { color: T, ...outline('#000', 2) }),
    badge('thumb.badgeWatch', 315, 560, 34, A, {}, '▶ '),
  ],
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [880, 128, 3]);
    const height = Math.max(480, title.bh + 260);
    return [
      panel([540, 1230, 1080, height], A, 0, _rgba(B, 0.86)),
      bar(A, [540, 1230 - height / 2, 1080, 10]),
      title.at(540, 1200, { color: T, ...outline('#000', 3) }),
      badge('thumb.badgeWatch', 540, 1200 + title.bh / 2 + 80, 46, A, {}, '▶ '),
    ];
  },
};

const mono: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1000, 100, 1]);
    return [
      scrim('bottom', B, [0, 0.82], [640, 560, 1280, 320]),
      panel([640, 600, title.tw + 80, title.s + 44], T, 5, '', { radius: 8 }),
      title.at(640, 600, { color: T, ...PLAIN }),
      bar(A, [640, 600 + title.s / 2 + 40, 160, 8], { radius: 4 }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [820, 128, 3]);
    return [
      scrim('bottom', B, [0, 0.85], [540, 1400, 1080, 1040]),
      panel([540, 1240, title.tw + 100, title.bh + 50], T, 6, '', { radius: 10 }),
      title.at(540, 1240, { color: T, ...PLAIN }),
      bar(A, [540, 1240 + title.bh / 2 + 70, 200, 10], { radius: 5 }),
    ];
  },
};

const slash: Pair = {
  build(words, [A, T, B]) {
    const rotate = -8;
    return [
      scrim('bottom', B, [0.15, 0.75], [640, 360, 1280, 720]),
      bar(A, [640, 380, 1700, 230], { rotate, opacity: 0.94 }),
      bar(T, [640, 245, 1700, 14], { rotate }),
      titleOf(words, [1080, 132, 1], CAPS).at(640, 380, { color: T, ...outline(B, 10), rotate }),
    ];
  },
  buildV(words, [A, T, B]) {
    const rotate = -8;
    const title = titleOf(words, [880, 150, 3], CAPS);
    return [
      scrim('bottom', B, [0.1, 0.8], [540, 960, 1080, 1920]),
      bar(A, [540, 1150, 1500, title.bh + 150], { rotate, opacity: 0.94 }),
      bar(T, [540, 1150 - title.bh / 2 - 90, 1500, 16], { rotate }),
      title.at(540, 1150, { color: T, ...outline(B, 12), rotate }),
    ];
  },
};

const alert: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1060, 128, 1], CAPS, '⚠ ');
    const band = { color: A, color2: B, band: 46, angle: 45 };
    return [
      scrim('bottom', B, [0, 0.92], [640, 470, 1280, 500]),
      deco({ type: 'stripes', x: 640, y: 172, w: 1280, h: 64, ...band }),
      panel([640, 560, 1120, title.s + 60], A, 10, _rgba(B, 0.55), { radius: 10 }),
      title.at(640, 560, { color: T, ...outline(B, 8) }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [860, 150, 3], CAPS, '⚠ ');
    const band = { color: A, color2: B, band: 56, angle: 45 };
    return [
      scrim('bottom', B, [0, 0.92], [540, 1300, 1080, 1240]),
      deco({ type: 'stripes', x: 540, y: 400, w: 1080, h: 84, ...band }),
      panel([540, 1210, 980, title.bh + 90], A, 14, _rgba(B, 0.55), { radius: 14 }),
      title.at(540, 1210, { color: T, ...outline(B, 10) }),
    ];
  },
};

/** A star with an exclamation mark, and the title in the accent colour's outline. */
function shockParts(
  title: Title,
  [A, T, B]: Colours,
  star: { x: number; y: number; r: number },
  mark: number,
  y: number,
) {
  const { x } = star;
  const rotate = 14;
  return [
    deco({ type: 'star', ...star, rotate, color: A, stroke: T }),
    _text({ content: '!', x, y: star.y, size: mark, color: T, ...outline(B, mark > 150 ? 8 : 7), rotate }),
    title.at(y === 560 ? 640 : 540, y, { color: T, ...outline(A, Math.round(title.s / 9)), rotate: -3 }),
  ];
}

const shock: Pair = {
  build: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.9], [640, 470, 1280, 500]),
    ...shockParts(titleOf(words, [1040, 170, 1], CAPS), colours, { x: 1105, y: 178, r: 165 }, 140, 560),
  ],
  buildV: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.9], [540, 1330, 1080, 1180]),
    ...shockParts(titleOf(words, [900, 190, 3], CAPS), colours, { x: 800, y: 520, r: 200 }, 170, 1180),
  ],
};

const versus: Pair = {
  build: (words, [A, T, B]) => [
    scrim('left', A, [0.85, 0], [320, 360, 640, 720]),
    scrim('right', B, [0.9, 0], [960, 360, 640, 720]),
    bar(T, [640, 360, 16, 720], { rotate: 6 }),
    deco({ type: 'circle', x: 640, y: 300, r: 120, lineW: 14, color: T, fill: _rgba(B, 0.75) }),
    _text({ content: 'VS', x: 640, y: 300, size: 110, color: T, ...outline(B, 8) }),
    titleOf(words, [900, 96, 1], CAPS).at(640, 620, { color: T, ...outline(B, 8) }),
  ],
  buildV: (words, [A, T, B]) => [
    scrim('top', A, [0.85, 0], [540, 620, 1080, 1240]),
    scrim('bottom', B, [0, 0.9], [540, 1500, 1080, 840]),
    bar(T, [540, 960, 1080, 18], { rotate: -4 }),
    deco({ type: 'circle', x: 540, y: 960, r: 175, lineW: 18, color: T, fill: _rgba(B, 0.75) }),
    _text({ content: 'VS', x: 540, y: 960, size: 160, color: T, ...outline(B, 10) }),
    titleOf(words, [880, 120, 2], CAPS).at(540, 1350, { color: T, ...outline(B, 10) }),
  ],
};

/** As wide as its words. */
function mustSee(
  x: number,
  y: number,
  size: number,
  room: number,
  h: number,
  [A, T, B]: Colours,
): ThumbElement[] {
  const words = I18N.t('thumb.badgeMustSee');
  const w = _measure(words, size, { font: 'Bahnschrift', upper: true }) + room;
  return [
    panel([x, y, w, h], A, h > 70 ? 6 : 5, B, { radius: h / 2 }),
    badge('thumb.badgeMustSee', x, y, size, T),
  ];
}

const banner: Pair = {
  build(words, colours) {
    const [A, T, B] = colours;
    const title = titleOf(words, [1000, 120, 1], CAPS);
    const h = title.s + 70;
    return [
      scrim('bottom', B, [0.1, 0.7], [640, 360, 1280, 720]),
      bar(T, [640, 480, 1180, h + 26]),
      bar(A, [640, 480, 1140, h]),
      title.at(640, 480, { color: T, ...outline(B, 6) }),
      ...mustSee(640, 480 - h / 2 - 60, 32, 64, 58, colours),
    ];
  },
  buildV(words, colours) {
    const [A, T, B] = colours;
    const title = titleOf(words, [900, 140, 3], CAPS);
    const h = title.bh + 90;
    return [
      scrim('bottom', B, [0, 0.8], [540, 1300, 1080, 1240]),
      bar(T, [540, 1180, 1040, h + 30]),
      bar(A, [540, 1180, 1000, h]),
      title.at(540, 1180, { color: T, ...outline(B, 8) }),
      ...mustSee(540, 1180 - h / 2 - 80, 40, 78, 78, colours),
    ];
  },
};

const stamp: Pair = {
  build(words, [A, T, B]) {
    const rotate = -4;
    const title = titleOf(words, [820, 118, 1], CAPS);
    const frame: [number, number, number, number] = [640, 380, Math.min(1120, title.tw + 150), title.s + 120];
    return [
      scrim('bottom', B, [0.25, 0.8], [640, 360, 1280, 720]),
      panel(frame, A, 26, _rgba(B, 0.45), { radius: 12, rotate }),
      title.at(640, 380, { color: T, ...outline(B, 9), rotate }),
      bar(A, [640, 380 + title.s / 2 + 34, Math.min(900, title.tw), 10], { rotate }),
    ];
  },
  buildV(words, [A, T, B]) {
    const rotate = -4;
    const title = titleOf(words, [800, 140, 3], CAPS);
    const frame: [number, number, number, number] = [
      540,
      1150,
      Math.min(980, title.tw + 170),
      title.bh + 150,
    ];
    return [
      scrim('bottom', B, [0.1, 0.85], [540, 1220, 1080, 1400]),
      panel(frame, A, 30, _rgba(B, 0.45), { radius: 16, rotate }),
      title.at(540, 1150, { color: T, ...outline(B, 11), rotate }),
      bar(A, [540, 1150 + title.bh / 2 + 44, Math.min(820, title.tw), 12], { rotate }),
    ];
  },
};

const impact: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1180, 210, 1], { font: 'Impact', upper: true });
    return [
      scrim('bottom', B, [0, 0.88], [640, 470, 1280, 500]),
      title.at(640, 540, { color: T, ...outline(B, Math.round(title.s / 9)) }),
      bar(A, [640, 540 + 0.62 * title.s, 420, 14], { radius: 7 }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [960, 260, 3], { font: 'Impact', upper: true });
    return [
      scrim('bottom', B, [0, 0.88], [540, 1330, 1080, 1180]),
      title.at(540, 1180, { color: T, ...outline(B, Math.round(title.s / 9)) }),
      bar(A, [540, 1180 + title.bh / 2 + 60, 520, 16], { radius: 8 }),
    ];
  },
};

const neon: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1080, 116, 1], { font: 'Segoe UI Black', upper: true, spacing: 10 });
    const { s } = title;
    return [
      scrim('bottom', B, [0.35, 0.85], [640, 360, 1280, 720]),
      bar(A, [640, 360 - 0.95 * s, 700, 4]),
      title.at(640, 360, { color: T, ...PLAIN, ...glow(A, 0.55) }),
      bar(A, [640, 360 + 0.95 * s, 700, 4]),
      badge('thumb.badgeWatch', 640, 360 + 1.5 * s, 34, A, { letterSpacing: 12, ...glow(A, 0.7) }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [900, 140, 3], { font: 'Segoe UI Black', upper: true, spacing: 8 });
    const half = title.bh / 2;
    return [
      scrim('bottom', B, [0.3, 0.9], [540, 960, 1080, 1920]),
      bar(A, [540, 1150 - half - 70, 760, 5]),
      title.at(540, 1150, { color: T, ...PLAIN, ...glow(A, 0.55) }),
      bar(A, [540, 1150 + half + 70, 760, 5]),
      badge('thumb.badgeWatch', 540, 1150 + half + 160, 44, A, { letterSpacing: 14, ...glow(A, 0.7) }),
    ];
  },
};

const ticket: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [940, 96, 1], { font: 'Consolas', upper: true, spacing: 6 });
    const [w, h] = [Math.min(1160, title.tw + 150), title.s + 190];
    const small = { font: 'Consolas', letterSpacing: 8 };
    return [
      scrim('bottom', B, [0.5, 0.85], [640, 360, 1280, 720]),
      panel([640, 380, w, h], T, 6, _rgba(B, 0.72), { radius: 6, dash: 22 }),
      badge('thumb.badgeMustSee', 640, 380 - h / 2 + 52, 30, A, small),
      title.at(640, 380, { color: T, ...PLAIN }),
      bar(A, [640, 380 + h / 2 - 54, w - 90, 6]),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [820, 110, 3], { font: 'Consolas', upper: true, spacing: 5 });
    const h = title.bh + 250;
    const small = { font: 'Consolas', letterSpacing: 8 };
    return [
      scrim('bottom', B, [0.2, 0.9], [540, 1250, 1080, 1340]),
      panel([540, 1150, 980, h], T, 7, _rgba(B, 0.72), { radius: 8, dash: 26 }),
      badge('thumb.badgeMustSee', 540, 1150 - h / 2 + 68, 38, A, small),
      title.at(540, 1150, { color: T, ...PLAIN }),
      bar(A, [540, 1150 + h / 2 - 70, 830, 7]),
    ];
  },
};

const elegant: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1000, 104, 1], { font: 'Georgia' });
    return [
      scrim('bottom', B, [0.35, 0.8], [640, 360, 1280, 720]),
      bar(T, [640, 268, 640, 3]),
      badge('thumb.badgeVlog', 640, 220, 30, A, { font: 'Georgia', letterSpacing: 14 }),
      title.at(640, 380, { color: T, ...PLAIN }),
      bar(A, [640, 480 + 0.2 * title.s, 200, 3]),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [880, 130, 3], { font: 'Georgia' });
    const half = title.bh / 2;
    return [
      scrim('bottom', B, [0.15, 0.88], [540, 1300, 1080, 1240]),
      bar(T, [540, 1180 - half - 90, 700, 3]),
      badge('thumb.badgeVlog', 540, 1180 - half - 150, 38, A, { font: 'Georgia', letterSpacing: 16 }),
      title.at(540, 1180, { color: T, ...PLAIN }),
      bar(A, [540, 1180 + half + 80, 240, 4]),
    ];
  },
};

/** Three copies behind each other. */
function deepTitle(title: Title, [A, T, B]: Colours, x: number, y: number): ThumbElement[] {
  const off = Math.round(0.09 * title.s);
  const look = { ...outline(B, Math.round(title.s / 12)), rotate: -2, shadow: false, twin: 'title' };
  return [
    title.at(x + 1.6 * off, y + 1.6 * off, { ...look, color: B }),
    title.at(x + off, y + off, { ...look, color: A }),
    title.at(x, y, { ...look, color: T }),
  ];
}

const retro3d: Pair = {
  build: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.85], [640, 490, 1280, 460]),
    ...deepTitle(titleOf(words, [1060, 150, 1], { font: 'Segoe UI Black', upper: true }), colours, 640, 560),
  ],
  buildV: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.85], [540, 1330, 1080, 1180]),
    ...deepTitle(titleOf(words, [900, 170, 3], { font: 'Segoe UI Black', upper: true }), colours, 540, 1180),
  ],
};

const marker: Pair = {
  build(words, [A, T, B]) {
    const font = 'Segoe Script';
    const rotate = -1.5;
    const title = titleOf(words, [960, 116, 1], { font });
    const small = { font, uppercase: false, ...outline(B, 4), shadow: true };
    return [
      scrim('bottom', B, [0, 0.85], [640, 470, 1280, 500]),
      panel([640, 560, Math.min(1160, title.tw + 90), 0.92 * title.s], A, 0, _rgba(A, 0.9), { rotate }),
      title.at(640, 556, { color: T, ...outline(B, 5), rotate }),
      badge('thumb.badgeNewEpisode', 640, 560 - 0.9 * title.s, 34, T, small),
    ];
  },
  buildV(words, [A, T, B]) {
    const font = 'Segoe Script';
    const rotate = -1.5;
    const title = titleOf(words, [840, 140, 3], { font });
    const small = { font, uppercase: false, ...outline(B, 5), shadow: true };
    return [
      scrim('bottom', B, [0, 0.88], [540, 1330, 1080, 1180]),
      panel([540, 1180, Math.min(1000, title.tw + 110), title.bh + 30], A, 0, _rgba(A, 0.9), { rotate }),
      title.at(540, 1176, { color: T, ...outline(B, 6), rotate }),
      badge('thumb.badgeNewEpisode', 540, 1180 - title.bh / 2 - 110, 44, T, small),
    ];
  },
};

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
