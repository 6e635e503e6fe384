// Smooth slow motion: slowed clips get new pictures between their own.
import { isSlowed, isTooLong, PLYNNE_MAX_DLUGOSC, plynneFps } from '../../common/smooth-slow-motion';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { smoothOf, strengthOf } from '../model/clips/clip-span';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { type Pieces, watchCuts } from '../timeline/placing/pieces';
import { alone, forChosen, steadyAll } from './steady-clips';
import { losesTransparency, tellMade } from './transparency';
import { sourceLength } from './work-files';

/** Frames per second that smooth slow motion gives the clip; 0 when it has enough. */
export const smoothFps = ({ speed }: Clip, { fps, width, height }: MediaItem): number =>
  plynneFps(S.project.fps, speed, fps, width, height);

/** For the selected clips that can have it, else for the entry's. */
export const setSmooth = (entry: { clip: Clip }, on: boolean): Promise<void> =>
  forChosen(entry, async (clips) => {
    const fit = on ? clips.filter(({ speed }) => isSlowed(speed)) : clips;
    if (fit.length === 0) return U.toast(I18N.t('smooth.needSlow'));
    await _smoothRun(fit, on);
  });

const needsOther = (clip: Clip): boolean => {
  const media = S.mediaById(clip.mediaId);
  return media !== undefined && smoothOf(clip) > 0 && smoothOf(clip) !== smoothFps(clip, media);
};

/** The clips whose films are being made; these will fit the speed that the clips have by then. */
let inWork: Pieces | null = null;

/** To be called after the edit that changed the speed of the clips: some need more pictures now, some none. */
export async function speedChanged(clips: Clip[]): Promise<void> {
  const awaited = inWork?.();
  const others = clips.filter((clip) => needsOther(clip) && !awaited?.has(clip));
  if (others.length > 0) await alone('smooth.speedChangedBusy', () => _smoothRun(others, true, true));
}

type Verdict = 'notNeeded' | 'tooLong' | 'fine';

async function _smoothRun(clips: Clip[], on: boolean, isLate = false): Promise<void> {
  const verdicts = new Map<string, Verdict>();
  const count = (verdict: Verdict) => [...verdicts.values()].filter((one) => one === verdict).length;
  const isSteady = clips.some((clip) => strengthOf(clip) !== '');
  const isSpoilt = on && losesTransparency(clips);
  inWork = watchCuts(clips);
  const done = await steadyAll(clips, {
    title: on ? 'progress.smooth' : isSteady ? 'progress.stabilize' : null,
    failed: 'smooth.failed',
    wanted(clip) {
      const has = { strength: strengthOf(clip), smooth: smoothOf(clip) };
      if (isLate && !has.smooth) {
        // An undo has meanwhile taken back more than the new speed.
        verdicts.delete(clip.id);
        return has;
      }
      const fps = on ? smoothFps(clip, S.mediaById(clip.mediaId)!) : 0;
      const isRefused = fps > 0 && isTooLong(sourceLength(clip));
      verdicts.set(clip.id, isRefused ? 'tooLong' : on && fps === 0 ? 'notNeeded' : 'fine');
      return isRefused ? has : { ...has, smooth: fps };
    },
    notice: ({ smooth }) => smooth > 0 && I18N.t('smooth.working', { fps: smooth }),
    isLate,
  }).finally(() => (inWork = null));
  const n = count('tooLong');
  if (n > 0) return U.toast(I18N.t('smooth.tooLong', { n, max: PLYNNE_MAX_DLUGOSC }), true);
  if (done === 0 || verdicts.size === 0) return;
  if (count('notNeeded') === verdicts.size) return U.toast(I18N.t('smooth.notNeeded'));
  tellMade(I18N.t(on ? 'smooth.done' : 'smooth.disabled'), isSpoilt);
}
