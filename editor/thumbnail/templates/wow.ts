// The eye-catching templates: slanted letters with depth over rays, dials, suns and streaks.
import { _mix } from '../../text/painting/layers';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Colours, ThumbElement } from '../document/types';
import {
  _geom,
  _parts,
  _stack,
  _styled,
  bar,
  deco,
  fitted,
  fullScrim,
  inBoth,
  mainPart,
  scrim,
} from './compose';
import { BLACK, place, WHITE, type Both } from './block';
import type { ThumbTemplate } from './types';
import { _wowStyle, type WowStyle } from './wow-styles';

/** What lies behind a title in the middle. */
interface Ground {
  /**
   * True for the upright picture, which takes the second value of a pair.
   */
  V: boolean;
  colours: Colours;
  /**
   * Already picked for the format, so a ground need not choose again.
   */
  cy: number;
  /**
   * The edges of the placed words, for lines that have to keep their distance from them.
   */
  block: { top: number; bottom: number };
  /**
   * The placed title itself. The glitch ground makes its coloured copies from it.
   */
  main: ThumbElement<'styled'>;
}

/**
 * One look as data: styles for title and strap, a badge, and a function for the ground. The
 * builder below is the same for all of them.
 */
interface Centred {
  main: WowStyle;
  strap: WowStyle;
  badge: TextKey;
  rotate?: number;
  /** Of the block, in each format. */
  cy?: Both;
  /**
   * Called after the words are placed, since it may need their edges or the title. What it returns
   * goes before the texts in the list and so lies behind them.
   */
  ground(ground: Ground): ThumbElement[];
}

/**
 * The order matters to the colour split: the first colour moves left and up, the second right and
 * down.
 */
const RAINBOW = ['#ff004c', '#00e5ff'];

/** The title twice more, in two colours that a bad signal pulls apart. */
function colourSplit({ t, x, y, rotate }: ThumbElement<'styled'>): ThumbElement[] {
  // The shift grows with the letters: at size 172 it is 7.74 px, so the copies stand about 15.5 px
  // apart sideways and 6.2 px in height.
  const off = t.size * 0.045;
  // Empties what would cover or surround the flat colour. It is spread after the title's own look
  // and therefore wins over it.
  const plain = { gradient: '', gradMid: '', stroke: '', strokeW: 0, extrude: 0, shadow: false };
  return RAINBOW.map((color, i) => {
    const side = i === 0 ? -1 : 1;
    const look = { ...t, ...plain, color };
    const copy = _styled(t.content, x + side * off, y + side * 0.4 * off, look, { rotate, opacity: 0.7 });
    // The mark that the title also gets in the centre builder. Elements that share it take the
    // same words and size when the text is edited; without it the copies would keep the old title.
    return { ...copy, twin: 'title' };
  });
}

const CENTRED: Record<string, Centred> = {
  burst: {
    main: 'comic',
    strap: 'tag',
    badge: 'thumb.badgeMustSee',
    rotate: -5,
    // The rays start at the centre of the words and reach past the farthest corner. In the wide
    // picture that corner is about 744 px away and r is 950; upright it is about 1243 against
    // 1500.
    ground: ({ V, colours: [color, , color2], cy }) => [
      deco({
        type: 'rays',
        x: _geom(V).cx,
        y: cy,
        r: V ? 1500 : 950,
        count: 22,
        color,
        color2,
        opacity: 0.62,
      }),
    ],
  },
  speed: {
    main: 'chrome',
    strap: 'tape',
    badge: 'thumb.badgeNewEpisode',
    // The bar is hung from the bottom of the placed block, 26 or 50 px lower, so it stays clear of
    // a title that takes more lines.
    ground({ V, colours: [A, , B], cy, block }) {
      const { W, cx } = _geom(V);
      const streaks = { w: W, h: V ? 1400 : 720, color: WHITE, opacity: 0.22, count: 46, seed: 3 };
      const line = V ? ([520, 10] as const) : ([420, 7] as const);
      return [
        fullScrim(V, 'bottom', B, [0.2, 0.86]),
        deco({ type: 'speed', x: cx, y: cy, ...streaks }),
        bar(A, [cx, block.bottom + (V ? 50 : 26), ...line], { radius: 4 }),
      ];
    },
  },
  gold: {
    main: 'gold',
    strap: 'elegant',
    badge: 'thumb.badgeSpecial',
    // Two thin lines frame the words at equal distance. They use the measured top and bottom, so
    // they move apart as the block grows.
    ground({ V, colours: [A, , B], cy, block: { top, bottom } }) {
      const { cx } = _geom(V);
      const gap = V ? 50 : 26;
      const line = (y: number): ThumbElement => bar(A, [cx, y, V ? 640 : 560, 3]);
      return [
        fullScrim(V, 'bottom', B, [0.4, 0.88]),
        deco({ type: 'rays', x: cx, y: cy, r: V ? 1300 : 800, count: 36, color: A, opacity: 0.13 }),
        line(top - gap),
        line(bottom + gap),
      ];
    },
  },
  synth: {
    main: 'sunset',
    strap: 'neonSub',
    badge: 'thumb.badgeWatch',
    cy: [300, 1060],
    // The words sit higher than the default because the grid needs the foot of the picture: 610 +
    // 110 = 720 and 1560 + 360 = 1920 both end exactly at the lower edge.
    ground({ V, colours: [A, T, B] }) {
      const { W, cx } = _geom(V);
      const grid = { y: V ? 1560 : 610, w: W, h: V ? 720 : 220, color: '#00f6ff' };
      return [
        fullScrim(V, 'top', B, [0.15, 0.8]),
        deco({ type: 'sun', x: cx, y: V ? 760 : 250, r: V ? 280 : 190, color: T, color2: A, stripes: 6 }),
        deco({ type: 'grid', x: cx, ...grid }),
      ];
    },
  },
  halftone: {
    main: 'candy',
    strap: 'pill',
    badge: 'thumb.badgeVlog',
    // Two equal patches at opposite corners. In the wide picture they cover 0 to 460 by 0 to 300,
    // and 820 to 1280 by 420 to 720.
    ground({ V, colours: [color, , B] }) {
      const dots = { type: 'dots', w: V ? 520 : 460, h: V ? 520 : 300, color, step: V ? 30 : 24 } as const;
      return [
        fullScrim(V, 'bottom', B, [0.05, 0.55]),
        deco({ ...dots, x: V ? 260 : 230, y: V ? 420 : 150, corner: 'tl' }),
        deco({ ...dots, x: V ? 820 : 1050, y: V ? 1500 : 570, corner: 'br' }),
      ];
    },
  },
  glitch: {
    main: 'toxic',
    strap: 'mono',
    badge: 'thumb.badgeWatch',
    rotate: -5,
    // The coloured copies come last in the ground, directly behind the title, so the bars do not
    // cover them.
    ground({ V, colours: [A, , B], main }) {
      const { W, H, cx } = _geom(V);
      const bars = { w: W, h: H, colors: [A, ...RAINBOW], count: 16, seed: 5, opacity: 0.38 };
      return [
        fullScrim(V, 'bottom', B, [0.35, 0.88]),
        deco({ type: 'glitch', x: cx, y: H / 2, ...bars }),
        ...colourSplit(main),
      ];
    },
  },
};

/**
 * The kind has to be a key of CENTRED, as taking the fields from an absent entry throws. Title and
 * strap share one rotation, which keeps them parallel.
 */
function _buildCenter(words: string, colours: Colours, V: boolean, kind: keyof typeof CENTRED) {
  const { main, strap, badge, rotate, cy = [340, 1120], ground } = CENTRED[kind];
  // The rest, block, carries the top and bottom on to the ground.
  const { title, texts, ...block } = place(words, V, {
    badge,
    title: { style: _wowStyle(main, colours), size: [172, 210], rotate },
    strap: { style: _wowStyle(strap, colours), width: 0.85, size: [54, 70], rotate },
    room: V ? 900 : 1120,
    cy,
    gap: [18, 34],
  });
  // Puts the title in one group with the copies that the ground is about to make of it.
  if (kind === 'glitch') title.twin = 'title';
  return [...ground({ V, colours, cy: cy[V ? 1 : 0], block, main: title }), ...texts];
}

/**
 * Lays out up to three lines by itself instead of through place: the main part, the second part or
 * a badge text, and all further parts joined. Of four parts, the third line shows the last two
 * with a space between.
 */
function _buildReview(title: string, colours: Colours, V: boolean): ThumbElement[] {
  const { W, H } = _geom(V);
  const [A, , B] = colours;
  const [, second, ...more] = _parts(title);
  // The wide picture keeps the words in its left part, 400 - 360 = 40 to 760, and leaves the right
  // to the photo. The upright one uses 70 to 1010.
  const [x, width, cy] = V ? [540, 940, 1110] : [400, 720, 360];
  const turned = { rotate: -4 };
  const punch = _wowStyle('punch', colours);
  const lines = V ? 2 : 1;
  const texts = [
    fitted(mainPart(title), x, punch, { width, size: V ? 210 : 190, lines }, turned),
    fitted(
      second ?? I18N.t('thumb.badgeReview'),
      x,
      _wowStyle('brush', colours),
      { width: width * 0.9, size: V ? 92 : 84, lines: 1 },
      turned,
    ),
  ];
  if (more.length > 0)
    texts.push(fitted(more.join(' '), x, punch, { width, size: V ? 190 : 170, lines }, turned));
  // Runs once every line is in the list, since it sets their heights around cy; a line added later
  // would not be placed.
  _stack(texts, cy, V ? 26 : 14);
  const streaks = { w: V ? 1080 : 860, h: V ? 1300 : 720, color: WHITE, opacity: 0.16, count: 34, seed: 7 };
  const dial = V ? { x: 210, y: 340, r: 92, lineW: 8 } : { x: 112, y: 614, r: 62, lineW: 6 };
  // The upright scrim begins inside the picture, at 1260 - 660 = 600, so its opacity has to start
  // from 0 or a hard edge would cross the photo. The wide one covers x 0 to 860, behind the words.
  return [
    V
      ? scrim('bottom', B, [0, 0.92], [540, 1260, 1080, 1320])
      : scrim('left', B, [0, 0.92], [430, 360, 860, 720]),
    deco({ type: 'speed', x, y: cy, ...streaks }),
    deco({ type: 'gauge', ...dial, color: WHITE, opacity: 0.9 }),
    ...texts,
    deco({ type: 'frame', x: W / 2, y: H / 2, w: W, h: H, color: A, lineW: V ? 22 : 14 }),
  ];
}

function _buildSlab(words: string, colours: Colours, V: boolean): ThumbElement[] {
  const [A, , B] = colours;
  // The two overrides come after the spread, so they replace the values of the punch style and
  // keep the rest.
  const punch = { ..._wowStyle('punch', colours), stroke2: B, extrudeColor: _mix(A, BLACK, 0.7) };
  // Shared by title and strap. In the wide picture it moves them 250 px left of the middle, to
  // about 390, over the slab centred at 380; upright they stay in the middle.
  const line = { rotate: -6, off: [-250, 0] as Both };
  const { texts } = place(words, V, {
    badge: 'thumb.badgeMustSee',
    title: { style: punch, size: [150, 200], ...line },
    strap: { style: _wowStyle('brush', colours), width: 0.95, size: [60, 80], ...line },
    room: V ? 880 : 600,
    cy: [350, 1130],
    gap: [16, 30],
  });
  // The slab is larger than the picture where its slanted ends must not show: 900 high against
  // 720, and 1500 wide against 1080 in the upright format.
  const block = V
    ? { x: 540, y: 1130, w: 1500, h: 900, skew: 0.18, rotate: -8 }
    : { x: 380, y: 360, w: 760, h: 900, skew: 0.24 };
  return [
    V ? fullScrim(V, 'bottom', B, [0.1, 0.7]) : scrim('right', B, [0, 0.55], [900, 360, 760, 720]),
    deco({ type: 'slab', ...block, color: A, color2: _mix(A, BLACK, 0.5), opacity: 0.94 }),
    ...texts,
  ];
}

/**
 * Fixes the kind, so that inBoth gets a builder of the same shape as the others.
 */
const centred = (kind: keyof typeof CENTRED) =>
  inBoth((title, colours, V) => _buildCenter(title, colours, V, kind));

export const wow: ThumbTemplate[] = [
  {
    id: 'wow-review',
    section: 'wow',
    nameKey: 'thumbTpl.wowReview',
    ico: '🏁',
    filter: 'contrast(1.22) saturate(1.3)',
    vignette: 0.45,
    colors: ['#e50914', '#ffffff', '#0a0a0a'],
    ...inBoth(_buildReview),
  },
  {
    id: 'wow-burst',
    section: 'wow',
    nameKey: 'thumbTpl.wowBurst',
    ico: '💥',
    filter: 'contrast(1.25) saturate(1.45)',
    vignette: 0.55,
    colors: ['#e50914', '#fff200', '#1a0a00'],
    ...centred('burst'),
  },
  {
    id: 'wow-speed',
    section: 'wow',
    nameKey: 'thumbTpl.wowSpeed',
    ico: '🏎️',
    filter: 'contrast(1.25) saturate(1.2)',
    vignette: 0.6,
    colors: ['#e50914', '#ffffff', '#05070a'],
    ...centred('speed'),
  },
  {
    id: 'wow-gold',
    section: 'wow',
    nameKey: 'thumbTpl.wowGold',
    ico: '👑',
    filter: 'contrast(1.18) saturate(1.05) brightness(0.92)',
    vignette: 0.75,
    colors: ['#f2c13a', '#fff8c9', '#0b0906'],
    ...centred('gold'),
  },
  {
    id: 'wow-synth',
    section: 'wow',
    nameKey: 'thumbTpl.wowSynth',
    ico: '🌆',
    filter: 'contrast(1.2) saturate(1.5) hue-rotate(-10deg)',
    vignette: 0.5,
    colors: ['#ff2bd6', '#ffe86b', '#12002a'],
    ...centred('synth'),
  },
  {
    id: 'wow-halftone',
    section: 'wow',
    nameKey: 'thumbTpl.wowHalftone',
    ico: '🎀',
    filter: 'brightness(1.08) contrast(1.15) saturate(1.3)',
    vignette: 0.35,
    colors: ['#ff3fa4', '#ffffff', '#2a0019'],
    ...centred('halftone'),
  },
  {
    id: 'wow-glitch',
    section: 'wow',
    nameKey: 'thumbTpl.wowGlitch',
    ico: '☢️',
    filter: 'contrast(1.3) saturate(1.2) brightness(0.9)',
    vignette: 0.7,
    colors: ['#7dff2a', '#ffffff', '#030a02'],
    ...centred('glitch'),
  },
  {
    id: 'wow-slab',
    section: 'wow',
    nameKey: 'thumbTpl.wowSlab',
    ico: '🔪',
    filter: 'contrast(1.25) saturate(1.3)',
    vignette: 0.5,
    colors: ['#e50914', '#ffffff', '#0a0a0a'],
    ...inBoth(_buildSlab),
  },
];
