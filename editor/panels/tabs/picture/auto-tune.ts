// Lets the program find the colour of a green screen, and how much else belongs to it.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { Chroma } from '../../../image/keying/chroma';
import { endOf } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { step } from '../../kit/gesture';

/** The player may still be on its way to the frame. */
const MOST_RETRIES = 8;
const RETRY_MS = 150;

/** Seconds after the start of a clip that isn't seen. */
const WELL_WITHIN = 0.5;

/** Answers false while there is no picture to look at. */
function tune(clip: Clip): boolean {
  const found = Chroma.autoTune(clip, true, Playback.ownPicture(clip));
  if (!found) return false;
  if (!found.ok) {
    U.toast(I18N.t('prop.toast.noFlatBgFound'), true);
    return true;
  }
  const { color, similarity, smoothness, bgShare } = found;
  step(() => Object.assign(clip.chroma, { enabled: true, color, similarity, smoothness }));
  redraw('panel');
  const share = (value: number): number => Math.round(value * 100);
  const [tolerance, softness] = [share(similarity), share(smoothness)];
  U.toast(I18N.t('prop.toast.chromaAutoTuned', { color, tolerance, softness, bgShare: share(bgShare) }));
  return true;
}

export function _chromaAuto({ id }: Clip, attempt = 0): void {
  // An undo may have put another record in its place.
  const clip = S.findClip(id)?.clip;
  if (!clip) return;
  const lookAgain = (next: number): void => void setTimeout(() => _chromaAuto(clip, next), RETRY_MS);
  // An export has the players.
  if (S.isExporting()) return lookAgain(attempt);
  if (S.playhead < clip.start || S.playhead >= endOf(clip)) {
    Playback.pause();
    Playback.seek(clip.start + Math.min(WELL_WITHIN, clip.duration / 2));
  }
  if (tune(clip)) return;
  if (attempt < MOST_RETRIES) lookAgain(attempt + 1);
  else U.toast(I18N.t('prop.toast.frameAnalyzeFail'), true);
}
