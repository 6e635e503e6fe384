// Classic templates that live by their letters.
import { I18N } from '../../../i18n/i18n';
import type { Colours, ThumbElement } from '../../document/types';
import { bar, scrim, translucent } from '../compose';
import { _measure } from '../fit';
import { badge, glow, outline, panel, PLAIN, titleOf, type Pair, type Title } from './kit';

export const impact: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1180, 210, 1], { font: 'Impact', upper: true });
    return [
      scrim('bottom', B, [0, 0.88], [640, 470, 1280, 500]),
      title.at(640, 540, { color: T, ...outline(B, title.largest / 9) }),
      bar(A, [640, 540 + 0.62 * title.s, 420, 14], { radius: 7 }),
    ];
  },
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [960, 260, 3], { font: 'Impact', upper: true });
    return [
      scrim('bottom', B, [0, 0.88], [540, 1330, 1080, 1180]),
      title.at(540, 1180, { color: T, ...outline(B, title.largest / 9) }),
      bar(A, [540, 1180 + title.bh / 2 + 60, 520, 16], { radius: 8 }),
    ];
  },
};

export const neon: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [1080, 116, 1, 210], { font: 'Segoe UI Black', upper: true, spacing: 10 });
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

export const ticket: Pair = {
  build(words, [A, T, B]) {
    const title = titleOf(words, [940, 96, 1, 210], { font: 'Consolas', upper: true, spacing: 6 });
    const small = { font: 'Consolas', letterSpacing: 8 };
    const smallWidth = _measure(I18N.t('thumb.badgeMustSee'), 30, {
      font: 'Consolas',
      upper: true,
      spacing: 8,
    });
    const [w, h] = [Math.min(1160, Math.max(title.tw, smallWidth) + 150), title.s + 190];
    return [
      scrim('bottom', B, [0.5, 0.85], [640, 360, 1280, 720]),
      panel([640, 380, w, h], T, 6, translucent(B, 0.72), { radius: 6, dash: 22 }),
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
      scrim('bottom', B, [0, 0.9], [540, 1250, 1080, 1340]),
      panel([540, 1150, 980, h], T, 7, translucent(B, 0.72), { radius: 8, dash: 26 }),
      badge('thumb.badgeMustSee', 540, 1150 - h / 2 + 68, 38, A, small),
      title.at(540, 1150, { color: T, ...PLAIN }),
      bar(A, [540, 1150 + h / 2 - 70, 830, 7]),
    ];
  },
};

export const elegant: Pair = {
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
      scrim('bottom', B, [0, 0.88], [540, 1300, 1080, 1240]),
      bar(T, [540, 1180 - half - 90, 700, 3]),
      badge('thumb.badgeVlog', 540, 1180 - half - 150, 38, A, { font: 'Georgia', letterSpacing: 16 }),
      title.at(540, 1180, { color: T, ...PLAIN }),
      bar(A, [540, 1180 + half + 80, 240, 4]),
    ];
  },
};

/** Three copies behind each other. */
function deepTitle(title: Title, [A, T, B]: Colours, x: number, y: number): ThumbElement[] {
  const off = Math.round(0.09 * title.size);
  const look = { ...outline(B, title.largest / 12), rotate: -2, shadow: false, twin: 'title' };
  return [
    title.at(x + 1.6 * off, y + 1.6 * off, { ...look, color: B }),
    title.at(x + off, y + off, { ...look, color: A }),
    title.at(x, y, { ...look, color: T }),
  ];
}

export const retro3d: Pair = {
  build: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.85], [640, 490, 1280, 460]),
    ...deepTitle(titleOf(words, [1060, 150, 1], { font: 'Segoe UI Black', upper: true }), colours, 640, 560),
  ],
  buildV: (words, colours) => [
    scrim('bottom', colours[2], [0, 0.85], [540, 1330, 1080, 1180]),
    ...deepTitle(titleOf(words, [900, 170, 3], { font: 'Segoe UI Black', upper: true }), colours, 540, 1180),
  ],
};

export const marker: Pair = {
  build(words, [A, T, B]) {
    const font = 'Segoe Script';
    const rotate = -1.5;
    const title = titleOf(words, [960, 116, 1], { font });
    const small = { font, uppercase: false, ...outline(B, 4), shadow: true };
    return [
      scrim('bottom', B, [0, 0.85], [640, 470, 1280, 500]),
      panel([640, 560, Math.min(1160, title.tw + 90), 0.92 * title.s], A, 0, translucent(A, 0.9), { rotate }),
      title.at(640, 556, { color: T, ...outline(B, 5), rotate }),
      badge('thumb.badgeNewEpisode', 640, 560 - Math.max(0.9 * title.s, 0.46 * title.s + 30), 34, T, small),
    ];
  },
  buildV(words, [A, T, B]) {
    const font = 'Segoe Script';
    const rotate = -1.5;
    const title = titleOf(words, [840, 140, 3], { font });
    const small = { font, uppercase: false, ...outline(B, 5), shadow: true };
    return [
      scrim('bottom', B, [0, 0.88], [540, 1330, 1080, 1180]),
      panel([540, 1180, Math.min(1000, title.tw + 110), title.bh + 30], A, 0, translucent(A, 0.9), {
        rotate,
      }),
      title.at(540, 1176, { color: T, ...outline(B, 6), rotate }),
      badge('thumb.badgeNewEpisode', 540, 1180 - title.bh / 2 - 110, 44, T, small),
    ];
  },
};
