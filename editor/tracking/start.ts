// Starts the tracker: finds what is marked, and the film in which it moves.
import { reason } from '../base/failure';
import { U } from '../base/u';
import { startRectPick } from '../canvas/picking/rect-pick';
import type { PickRect } from '../canvas/types';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { ClipEntry } from '../model/types';
import { Preview } from '../preview/preview';
import { filmUnder } from './film-place';
import { middleOf } from './mark';
import { run } from './run';
import { state } from './state';

/** Makes the clip follow what is marked in the film below it. */
export function startPick(entry: ClipEntry): void {
  if (state.running) return U.toast(I18N.t('tracking.alreadyRunning'));
  const { clip } = entry;
  if (clip.type === 'censor') {
    const { w: W, h: H } = S.canvasSize();
    const place = Preview.transformAt(clip, S.playhead);
    const { w, h } = Preview.censorBox(clip, place, W, H);
    const rect = { x: W / 2 + place.x - w / 2, y: H / 2 + place.y - h / 2, w, h };
    void fromRect(entry, rect, place.rotation);
    return;
  }
  startRectPick((rect, rot) => fromPick(entry, rect, rot), { clipId: clip.id });
}

/** The user has marked the object for this clip. */
function fromPick({ clip: { id } }: ClipEntry, rect: PickRect, rot: number): void {
  const entry = S.findClip(id);
  if (entry) void fromRect(entry, rect, rot);
  else U.toast(I18N.t('tracking.followerGone'), true);
}

/** `rot` in degrees, clockwise. Settles when the run has ended; never rejects. */
export async function fromRect({ clip }: ClipEntry, rect: PickRect, rot: number): Promise<void> {
  const film = filmUnder(middleOf(rect), clip.id);
  if (!film) return U.toast(I18N.t('tracking.noVideoClipHere'), true);
  state.running = true;
  try {
    await run(clip, film, rect, rot);
  } catch (error) {
    console.error('śledzenie:', error);
    U.toast(I18N.t('tracking.failed', { msg: reason(error) }), true);
  } finally {
    state.running = false;
  }
}
