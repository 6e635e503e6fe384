// Marks the digits of a display on the picture, with the mouse.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { frameIndex } from '../../../base/values/numbers';
import { goInto } from '../../../canvas/picking/mode';
import { startRectPick } from '../../../canvas/picking/rect-pick';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { isActive } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { projectFps, shownTime } from '../../../playback/shown-time';
import { hidden } from '../../../preview/kinds';
import { Preview } from '../../../preview/preview';
import { Transitions } from '../../../preview/transitions/transitions';
import { _videoAt } from '../../core/films';
import type { WidgetClip } from '../../core/types';
import { analyze } from '../reading/analyze';
import { isSpeedo, readingOf } from '../settings';
import { state } from '../state';
import type { SourceRegion } from '../types';
import { markedVariant, secondIn, isReadIn } from '../values/film-clips';
import { canvasToSource, type Rect } from './place';
import { _applyRegion, isAnimated, markDirtyAround, newReading } from './region';
import { _scheduleReread } from './reread';

/** Soon, but after the picture shows the new region. */
const AT_ONCE_MS = 50;

const refuse = (text: TextKey): void => U.toast(I18N.t(text), true);

/** A film that comes in by a transition isn't seen yet where it begins, or not alone. */
function leaveTransition(clip: WidgetClip): void {
  const time = Playback.editTime();
  const ends = Transitions.activeAt(time).map(({ b, d }) => b.start + d);
  if (ends.length === 0) return;
  const fps = projectFps();
  const after = (frameIndex(Math.max(...ends), fps) + 1) / fps;
  if (isActive(clip, after)) Playback.seek(after);
}

export function pickRegion(clip: WidgetClip): void {
  if (state._busy) return refuse('widget.busy');
  Playback.pause();
  goInto(clip);
  leaveTransition(clip);
  if (!_videoAt(Playback.editTime(), clip.id)) return refuse('widget.noVideoHere');
  startRectPick((rect, rot) => setRegion(clip.id, rect, rot), {
    clipId: clip.id,
    hint: 'widget.pickHint',
    toast: 'widget.pickToast',
  });
  // The dial may cover the digits.
  hidden.clipId = clip.id;
  redraw('frame');
}

interface Marked {
  film: Clip;
  media: MediaItem;
  region: SourceRegion;
}

/** The topmost film on which the middle of the rectangle lies. */
function markedOn(rect: Rect, rot: number, time: number): Marked | null {
  let marked: Marked | null = null;
  Preview.forEachVisual(time, (film) => {
    const media = S.mediaById(film.mediaId);
    if (film.audioOnly || media?.type !== 'video' || !media.width || !media.height) return;
    const region = canvasToSource(rect, rot, film, media, time);
    const [x, y] = [region.x + region.w / 2, region.y + region.h / 2];
    if (x >= 0 && x <= 1 && y >= 0 && y <= 1) marked = { film, media, region };
  });
  return marked;
}

/** `rect` in project pixels, turned about its middle. A region that moves gets a key, any other is read anew. */
export function setRegion(clipId: string, rect: Rect, rot: number): void {
  const clip = S.findClip(clipId)?.clip;
  if (!isSpeedo(clip)) return refuse('widget.gone');
  const marked = markedOn(rect, rot, shownTime());
  if (!marked) return refuse('widget.noVideoHere');
  const { film, media, region } = marked;
  const w = clip.text.widget;
  const read = readingOf(w);
  const moving = read?.mediaId === media.id && isReadIn(film, read) && isAnimated(read) ? read : null;
  S.edit(() => {
    w.source = 'video';
    if (moving) {
      const t = secondIn(moving, film, Playback.editTime());
      _applyRegion(moving, t, region);
      markDirtyAround(moving, t);
    } else w.read = newReading({ mediaId: media.id, variant: markedVariant(film) }, region);
  });
  redraw('panel');
  if (moving) _scheduleReread(clip, AT_ONCE_MS);
  else void analyze(clip);
}
