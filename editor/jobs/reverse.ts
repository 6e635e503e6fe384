// Clips that play backwards: each plays a file forwards that the host has turned round.
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { oneAtATime, type Panel } from '../base/window/long-job';
import { I18N, type TextKey } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaItem, WorkFileRef } from '../model/types';
import { SFX } from '../sound/sfx/sfx';
import { fitClips, playsMedia, sayWhyNot } from '../timeline/edits/groups';
import { watchCuts } from '../timeline/placing/pieces';
import { renewFiles } from './renew';
import { replay } from './replay';
import { StabFx } from './stab-fx';
import { losesTransparency, tellMade } from './transparency';
import { renewCleanSound, shownStretch, sourceLength } from './work-files';

const alone = oneAtATime();

/** Renders the built-in sound effect anew that the item was made from; null for other files. */
const _freshSfxPath = async (media: MediaItem): Promise<string | null> =>
  media.sfxId ? SFX.renewFile(media) : null;

const isGone = (error: unknown): boolean => /ENOENT|no such file/i.test(String(error));

async function reversedFile(
  media: MediaItem,
  { srcIn: start, srcDur: duration }: Omit<WorkFileRef, 'path'>,
): Promise<string> {
  const { type, hasAudio } = media;
  const ask = (filePath: string): Promise<string> =>
    zx.reverse({ filePath, start, duration, video: type === 'video', hasAudio });
  try {
    return await ask(media.path);
  } catch (error) {
    // Sound effects lie in the temporary folder, which gets cleaned.
    const path = isGone(error) ? await _freshSfxPath(media) : null;
    if (!path) throw error;
    return ask(path);
  }
}

/** Turns the clip round; its stabilised file is made anew from what it plays then. False when that failed. */
async function turn(clip: Clip, how: (clip: Clip) => Promise<void> | void): Promise<boolean> {
  const steadied = StabFx.suspend(clip);
  await how(clip);
  renewCleanSound(clip);
  return StabFx.reapply(clip, steadied);
}

async function backwards(clip: Clip): Promise<void> {
  const stretch = shownStretch(clip);
  const path = await reversedFile(S.mediaById(clip.mediaId)!, stretch);
  Object.assign(clip, { reversed: true, reverse: { path, ...stretch }, in: 0 });
}

/** What was last in the file comes first in the source; the clip may be a piece of the one that was turned. */
function forwards(clip: Clip): void {
  if (clip.reverse) {
    const { srcIn, srcDur } = clip.reverse;
    clip.in = srcIn + Math.max(0, srcDur - clip.in - sourceLength(clip));
  }
  Object.assign(clip, { reversed: false, reverse: null });
}

function tellFailure(error: unknown): void {
  console.warn('reverse:', error);
  U.toast(I18N.t('reverse.failed', { msg: reason(error) }), true);
}

/** Answers how many clips are turned; none after a failure, which the user has been told. */
async function turnAll(clips: Clip[], enabled: boolean, title: TextKey | null): Promise<number> {
  let isWhole = true;
  const change = async (copy: Clip): Promise<void> => {
    if (Boolean(copy.reversed) === enabled || !playsMedia(copy)) return;
    if (!(await turn(copy, enabled ? backwards : forwards))) isWhole = false;
  };
  const panel: Panel = { title: title && I18N.t(title), host: 'clip' };
  const result = await replay(panel, watchCuts(clips), change, tellFailure);
  return isWhole && result.failed + result.noisy === 0 ? result.done : 0;
}

async function turnBackwards(clips: Clip[]): Promise<void> {
  const n = clips.length;
  U.toast(n > 1 ? I18N.t('reverse.reversingCount', { n }) : I18N.t('reverse.reversingOne'));
  const isSpoilt = losesTransparency(clips);
  const done = await turnAll(clips, true, 'progress.reverse');
  if (done === 0) return;
  tellMade(done > 1 ? I18N.t('reverse.reversedCount', { n: done }) : I18N.t('reverse.reversedOne'), isSpoilt);
}

async function turnForwards(clips: Clip[]): Promise<void> {
  const title = clips.some(({ stabilized }) => stabilized) ? 'progress.stabilize' : null;
  if ((await turnAll(clips, false, title)) > 0) U.toast(I18N.t('reverse.restoredNormal'));
}

/** For the selected clips that can be turned, else for the entry's. */
const setReversed = ({ clip }: { clip: Clip }, enabled: boolean): Promise<void> =>
  alone('reverse.waitPrevious', async () => {
    const clips = fitClips(clip, playsMedia);
    if (clips.length === 0) return sayWhyNot('reverse.selectClip');
    await (enabled ? turnBackwards(clips) : turnForwards(clips));
  }).finally(() => redraw('panel'));

/** The path of what a reversed clip plays, made from that media item; the host finds a file that is there. */
const _file = ({ reverse }: Clip, media: MediaItem): Promise<string> => reversedFile(media, reverse!);

/** For an opened project. False when the user has cancelled it. */
const ensureAll = (): Promise<boolean> => renewFiles('reverse', 'progress.reverse', 'reverse.failed', _file);

export const ReverseFx = { setReversed, ensureAll, _file };
