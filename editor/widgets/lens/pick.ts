// Lets the user mark on the picture what a magnifier shows.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { goInto } from '../../canvas/picking/mode';
import { startRectPick } from '../../canvas/picking/rect-pick';
import type { PickRect } from '../../canvas/types';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { step } from '../../panels/kit/gesture';
import { Playback } from '../../playback/playback';
import { hidden } from '../../preview/kinds';
import { isWidget } from '../core/kinds';
import type { WidgetClip } from '../core/types';
import { settleLook } from '../looks/remember';
import { zoomText } from './draw';
import { dims, readLens, ZOOM_MAX } from './settings';

const LEAST_ZOOM = 1.2;

export function pickSource(clip: WidgetClip): void {
  Playback.pause();
  goInto(clip);
  startRectPick((rect) => setSource(clip.id, rect), {
    clipId: clip.id,
    hint: 'widget.lensPickHint',
    toast: 'widget.lensPickToast',
  });
  // It may cover what is to be marked.
  hidden.clipId = clip.id;
  redraw('frame');
}

/** The rectangle, in project pixels, then fills the lens. */
export function setSource(clipId: string, { x, y, w, h }: PickRect): void {
  const clip = S.findClip(clipId)?.clip;
  if (!clip || !isWidget(clip)) return U.toast(I18N.t('widget.gone'), true);
  const { w: W, h: H } = S.canvasSize();
  const { hx, hy } = dims(readLens(clip.text.widget));
  const scale = clip.transform.scale || 1;
  const fitting = 2 * scale * Math.min(hx / Math.max(1, w), hy / Math.max(1, h));
  const zoom = Math.round(clamp(fitting, LEAST_ZOOM, ZOOM_MAX) * 10) / 10;
  const fraction = (middle: number, whole: number): number => clamp((2 * middle) / whole - 1, -1, 1);
  const [tx, ty] = [fraction(x + w / 2, W), fraction(y + h / 2, H)];
  step(() => {
    Object.assign(clip.text.widget, { source: 'point', tx, ty, zoom });
    settleLook(clip);
  });
  redraw('panel', 'timeline', 'frame');
  U.toast(I18N.t('widget.lensPicked', { z: zoomText(zoom).slice(1) }));
}
