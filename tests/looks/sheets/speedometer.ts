// Sheets of speedometers: the dials at several values, over bright and dark films.
import type { TextData } from '../../../editor/model/types';
import type { Ctx } from '../../../editor/preview/types';
import { makeTextData } from '../../../editor/text/record';
import type { WidgetText } from '../../../editor/widgets/core/types';
import { drawGauge } from '../../../editor/widgets/speedometer/dial/draw-gauge';
import { STYLES } from '../../../editor/widgets/speedometer/dial/styles';
import { defaults } from '../../../editor/widgets/speedometer/settings';
import type { SpeedoSettings } from '../../../editor/widgets/speedometer/types';
import { clip, drawFilm, overFilms, placed, SECONDS, W, type Sheet } from './film';

/**
 * Later spreads win: the style's own look replaces the shadow given here but not the size of 150,
 * which only `look` can change. In the same way `w` goes over the style's settings, and those over
 * the defaults. The style has to be a key of STYLES, or reading `own.t` throws.
 */
function speedo(style: string, look: Partial<TextData> = {}, w: Partial<SpeedoSettings> = {}): WidgetText {
  const own = STYLES[style];
  const record = makeTextData({ text: style, shadowBlur: 0.3, shadowY: 0.06, ...own.t, size: 150, ...look });
  return { ...record, widget: { kind: 'speedo', ...defaults(), style, ...own.w, ...w } };
}

/** A large one over the day and one over the night, each with a small one below it. */
function drawPair(g: Ctx, t: WidgetText, value: number | null): void {
  const left = { ...clip('').mask, type: 'rect', cx: 0.25, h: 1, feather: 0 };
  // The masked day comes first in the list and lies over the night, so the night shows wherever
  // the mask leaves the day out.
  drawFilm(g, 0, [{ ...clip('day'), mask: left }, clip('night')]);
  [W / 4, (3 * W) / 4].forEach((x) => {
    g.save();
    // Translations add up, so the small dial starts at x + 240 and 880 down. Without save and
    // restore the second pair would begin from there too.
    g.translate(x - 60, 400);
    drawGauge(g, t, value);
    g.translate(300, 480);
    // A copy gets the smaller size, 150 * 0.4 = 60 by default. Changing `t` itself would shrink
    // the large dial of the next round.
    drawGauge(g, { ...t, size: t.size * 0.4 }, value);
    g.restore();
  });
}

/**
 * Each entry holds the arguments of `speedo` in their order, since the sheet below spreads it into
 * the call.
 */
const SETTINGS: Record<string, [style: string, look: Partial<TextData>, w: Partial<SpeedoSettings>]> = {
  'wide scale': ['sport', {}, { sweep: 300 }],
  'widest scale': ['classic', {}, { sweep: 320, max: 400 }],
  'narrow scale': ['neon', {}, { sweep: 90 }],
  'many numbers': ['racing', {}, { major: 1, minor: 9 }],
  'short scale': ['minimal', {}, { max: 8, major: 1, unit: '× 1000 rpm', redFrom: 6.5 }],
  outlined: ['sport', { stroke: '#000000', strokeW: 6, gradient: '#ffd23c', extrude: 0.07 }, {}],
  'long unit': ['classic', {}, { unit: 'kilometres per hour', showValue: false, redFrom: null }],
};

export const SPEEDOMETER: Record<string, Sheet> = {
  'faded-dials': overFilms(Object.keys(STYLES), [2, SECONDS + 2], (style) => ({
    type: 'text',
    text: speedo(style),
    ...placed({ opacity: 0.5 }),
  })),
  dials: {
    looks: Object.keys(STYLES),
    moments: [0, 87, 215],
    size: 2.6,
    draw: (g, style, value) => drawPair(g, speedo(style), value),
  },
  'dial-settings': {
    looks: Object.keys(SETTINGS),
    moments: [3.5, 188],
    size: 2.6,
    // The moments of this sheet are values on the dial, not seconds. 3.5 lies within the short
    // scale that ends at 8, while 188 goes far beyond its end.
    draw: (g, name, value) => drawPair(g, speedo(...SETTINGS[name]), value),
  },
};
