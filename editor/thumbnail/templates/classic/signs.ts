// Classic templates that shout: bands, warnings, stars and stamps.
import { I18N } from '../../../i18n/i18n';
import type { Colours, ThumbElement } from '../../document/types';
import { _text, bar, deco, scrim, translucent } from '../compose';
import { _measure } from '../fit';
import { badge, CAPS, outline, panel, titleOf, type Pair, type Title } from './kit';

export const slash: Pair = {
  build(words, [A, T, B]) {
    const rotate = -8;
    return [
      scrim('bottom', B, [0.15, 0.75], [640, 360, 1280, 720]),
      bar(A, [640, 380, 1700, 230], { rotate, opacity: 0.94 }),
      bar(T, [640, 245, 1700, 14], { rotate }),
      titleOf(words, [1080, 132, 1, 190], CAPS).at(640, 380, { color: T, ...outline(B, 10), rotate }),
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

export const alert: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1060, 128, 1, 210], CAPS, '⚠ ');
    const band = { color: A, color2: B, band: 46, angle: 45 };
    return [
      scrim('bottom', B, [0, 0.92], [640, 470, 1280, 500]),
      deco({ type: 'stripes', x: 640, y: 172, w: 1280, h: 64, ...band }),
      panel([640, 560, Math.max(1120, title.drawn + 60), title.s + 60], A, 10, translucent(B, 0.55), {
        radius: 10,
      }),
      title.at(640, 560, { color: T, ...outline(B, 8) }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [800, 150, 3], CAPS, '⚠ ');
    const band = { color: A, color2: B, band: 56, angle: 45 };
    return [
      scrim('bottom', B, [0, 0.92], [540, 1300, 1080, 1240]),
      deco({ type: 'stripes', x: 540, y: 400, w: 1080, h: 84, ...band }),
      panel([540, 1210, Math.max(980, title.drawn + 60), title.bh + 90], A, 14, translucent(B, 0.55), {
        radius: 14,
      }),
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
  at: [x: number, y: number],
) {
  const { x } = star;
  const rotate = 14;
  return [
    deco({ type: 'star', ...star, rotate, color: A, stroke: T }),
    _text({ content: '!', x, y: star.y, size: mark, color: T, ...outline(B, mark > 150 ? 8 : 7), rotate }),
    title.at(...at, { color: T, ...outline(A, title.largest / 9), rotate: -3 }),
  ];
}

export const shock: Pair = {
  build: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.9], [640, 470, 1280, 500]),
    ...shockParts(
      titleOf(words, [1040, 170, 1], CAPS),
      colours,
      { x: 1105, y: 178, r: 165 },
      140,
      [640, 560],
    ),
  ],
  buildV: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.9], [540, 1330, 1080, 1180]),
    ...shockParts(titleOf(words, [900, 190, 3], CAPS), colours, { x: 800, y: 520, r: 200 }, 170, [540, 1180]),
  ],
};

export const versus: Pair = {
  build: (words, [A, T, B]) => [
    scrim('left', A, [0.85, 0], [320, 360, 640, 720]),
    scrim('right', B, [0.9, 0], [960, 360, 640, 720]),
    bar(T, [640, 360, 16, 720], { rotate: 6 }),
    deco({ type: 'circle', x: 640, y: 300, r: 120, lineW: 14, color: T, fill: translucent(B, 0.75) }),
    _text({ content: 'VS', x: 640, y: 300, size: 110, color: T, ...outline(B, 8) }),
    titleOf(words, [900, 96, 1], CAPS).at(640, 620, { color: T, ...outline(B, 8) }),
  ],
  buildV: (words, [A, T, B]) => [
    scrim('top', A, [0.85, 0], [540, 620, 1080, 1240]),
    scrim('bottom', B, [0, 0.9], [540, 1500, 1080, 840]),
    bar(T, [540, 960, 1080, 18], { rotate: -4 }),
    deco({ type: 'circle', x: 540, y: 960, r: 175, lineW: 18, color: T, fill: translucent(B, 0.75) }),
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

export const banner: Pair = {
  build(words, colours) {
    const [A, T, B] = colours;
    const title = titleOf(words, [1000, 120, 1, 210], CAPS);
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

export const stamp: Pair = {
  build(words, [A, T, B]) {
    const rotate = -4;
    const title = titleOf(words, [820, 118, 1, 210], CAPS);
    const frame: [number, number, number, number] = [640, 380, Math.min(1120, title.tw + 150), title.s + 120];
    return [
      scrim('bottom', B, [0.25, 0.8], [640, 360, 1280, 720]),
      panel(frame, A, 26, translucent(B, 0.45), { radius: 12, rotate }),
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
      scrim('bottom', B, [0, 0.85], [540, 1220, 1080, 1400]),
      panel(frame, A, 30, translucent(B, 0.45), { radius: 16, rotate }),
      title.at(540, 1150, { color: T, ...outline(B, 11), rotate }),
      bar(A, [540, 1150 + title.bh / 2 + 44, Math.min(820, title.tw), 12], { rotate }),
    ];
  },
};
