// The speedometer: a dial whose needle follows the number on a display that the film shows, or keys set by hand.
import { fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { radius } from './dial/dial';
import { drawGauge } from './dial/draw-gauge';
import { STYLES } from './dial/styles';
import { _propsSpeedo } from './panel/panel';
import { regionKeyLocalTimes, removeKeyAtLocal } from './region/keys';
import { pickRegion } from './region/pick';
import { defaults, isSpeedo, readingOf, settingsOf } from './settings';
import { _autoScale } from './values/auto-scale';
import { valueAt } from './values/value-at';

/** Of the scale, on tiles. */
const SAMPLE = 0.58;

/** The new widget is shown first. */
const PICK_MS = 60;

function pickFor(id: string): void {
  const clip = S.findClip(id)?.clip;
  if (isSpeedo(clip)) pickRegion(clip);
}

export const speedo: WidgetKind = {
  group: 'vehicle',
  ico: '🏎️',
  place: 'br',
  defaults: () => ({ ...defaults() }),
  text: {
    size: 80,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.3,
    shadowY: 0.06,
    ...STYLES.sport.t,
  },
  graphic: () => true,
  paint(g, t, options) {
    const { clip, tl } = options;
    const { min, max } = settingsOf(t.widget);
    const isLive = tl !== undefined && isSpeedo(clip);
    const value = isLive ? valueAt(clip, clip.start + tl) : min + SAMPLE * (max - min);
    drawGauge(g, t, value, options);
  },
  box(t) {
    const side = 2 * radius(t);
    return withRoom({ w: side, h: side });
  },
  props: _propsSpeedo,
  markers: (clip) =>
    regionKeyLocalTimes(clip).map((t) => ({
      t,
      title: I18N.t('widget.regionKeyMarker', { t: fmtTime(t) }),
      isArea: true,
    })),
  removeAt: removeKeyAtLocal,
  // The look's scale may end below what was read.
  onLook({ text: { widget } }) {
    delete widget.autoMaxBase;
    const stats = readingOf(widget)?.stats;
    if (stats) _autoScale(widget, stats.max, stats.ok);
  },
  // Without the digits it shows nothing.
  afterAdd: ({ id }) => void setTimeout(() => pickFor(id), PICK_MS),
};
