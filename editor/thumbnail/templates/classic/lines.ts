// Classic templates with lines, panels and badges.
import { bar, scrim, translucent } from '../compose';
import { badge, CAPS, outline, panel, PLAIN, titleOf, type Pair } from './kit';

export const vlogBar: Pair = {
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

export const cinematic: Pair = {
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

export const magazine: Pair = {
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

export const travel: Pair = {
  build: (words, [A, T, B]) => [
    scrim('bottom', B, [0, 0.85], [640, 560, 1280, 320]),
    bar(A, [205, 150, 250, 74], { radius: 37 }),
    badge('thumb.badgeLocation', 205, 150, 34, B, { mark: '📍 ' }),
    titleOf(words, [1040, 112, 1]).at(640, 588, { color: T, ...outline(B, 3) }),
  ],
  buildV: (words, [A, T, B]) => [
    scrim('bottom', B, [0, 0.88], [540, 1400, 1080, 1040]),
    bar(A, [300, 330, 330, 96], { radius: 48 }),
    badge('thumb.badgeLocation', 300, 330, 44, B, { mark: '📍 ' }),
    titleOf(words, [880, 136, 3]).at(540, 1250, { color: T, ...outline(B, 4) }),
  ],
};

export const bold: Pair = {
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
    const look = { color: T, gradient: A, ...outline(B, title.largest / 12), rotate: -2 };
    return [scrim('bottom', B, [0, 0.85], [540, 1330, 1080, 1180]), title.at(540, 1210, look)];
  },
};

/** The only upright one whose title stands above. */
export const modern: Pair = {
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

export const split: Pair = {
  build: (words, [A, T, B]) => [
    panel([315, 360, 590, 720], A, 0, translucent(B, 0.82)),
    bar(A, [606, 360, 10, 720]),
    titleOf(words, [560, 90, 1]).at(315, 360, { color: T, ...outline('#000', 2) }),
    badge('thumb.badgeWatch', 315, 560, 34, A, { mark: '▶ ' }),
  ],
  buildV(words, [A, T, B]) {
    const title = titleOf(words, [880, 128, 3]);
    const height = Math.max(480, title.bh + 260);
    return [
      panel([540, 1230, 1080, height], A, 0, translucent(B, 0.86)),
      bar(A, [540, 1230 - height / 2, 1080, 10]),
      title.at(540, 1200, { color: T, ...outline('#000', 3) }),
      badge('thumb.badgeWatch', 540, 1200 + title.bh / 2 + 80, 46, A, { mark: '▶ ' }),
    ];
  },
};

export const mono: Pair = {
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
