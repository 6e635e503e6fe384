// Clips that play backwards: each plays a file forwards that the host has turned round.
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Playback } from '../playback/playback';
import { showClips } from './progress';
import { replay } from './replay';
import { StabFx } from './stab-fx';

/** Seconds of source. */
const STRETCH_MIN = 0.05;

const state = { _busy: false, _progListener: false, _progN: 0, _progIdx: 0 };

function _eligible(clip: Clip): boolean {
  const type = S.mediaById(clip.mediaId)?.type;
  const isPlayed = type === 'video' || type === 'audio';
  return isPlayed && !S.isCompound(clip) && clip.type !== 'text' && !clip.freeze;
}

/** Renders the built-in sound effect anew that the item was made from; null for other files. */
// not built yet
const _freshSfxPath = async (_media: MediaItem): Promise<string | null> => null;

const isGone = (error: unknown): boolean => /ENOENT|no such file/i.test(String(error));

async function reversedFile(media: MediaItem, start: number, duration: number): Promise<string> {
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

/** Seconds of source that the clip shows. */
const sourceLength = ({ duration, speed }: Clip): number => duration * (speed || 1);

/** The sound without noise was made from what the clip played before. */
function renewCleanSound({ audio }: Clip): void {
  // not built yet: it is made anew; until then the clip is heard with its noise
  if (audio.denoise) audio.denoisePath = null;
}

/** Turns the clip round; its stabilised file is made anew from what it plays then. */
async function turn(clip: Clip, how: (clip: Clip) => Promise<void> | void): Promise<void> {
  const steadied = StabFx.suspend(clip);
  await how(clip);
  renewCleanSound(clip);
  if (steadied) await StabFx.reapply(clip, steadied);
}

async function backwards(clip: Clip): Promise<void> {
  const srcIn = clip.in;
  const srcDur = Math.max(STRETCH_MIN, sourceLength(clip));
  const path = await reversedFile(S.mediaById(clip.mediaId)!, srcIn, srcDur);
  Object.assign(clip, { reversed: true, reverse: { path, srcIn, srcDur }, in: 0 });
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

async function turnBackwards(clips: Clip[]): Promise<void> {
  const n = clips.length;
  U.toast(n > 1 ? I18N.t('reverse.reversingCount', { n }) : I18N.t('reverse.reversingOne'));
  showClips(state, 'reverseProgress');
  Object.assign(state, { _progN: n, _progIdx: 0 });
  U.progress.start(I18N.t('progress.reverse'));
  const { done, failed } = await replay(
    clips,
    async (copy, i) => {
      state._progIdx = i;
      if (!copy.reversed && _eligible(copy)) await turn(copy, backwards);
    },
    tellFailure,
  ).finally(U.progress.done);
  if (done === 0 || failed > 0) return;
  U.toast(done > 1 ? I18N.t('reverse.reversedCount', { n: done }) : I18N.t('reverse.reversedOne'));
}

async function turnForwards(clips: Clip[]): Promise<void> {
  const { failed } = await replay(
    clips,
    async (copy) => {
      if (copy.reversed) await turn(copy, forwards);
    },
    tellFailure,
  );
  if (failed === 0) U.toast(I18N.t('reverse.restoredNormal'));
}

/** For the selected clips that can be turned, else for the entry's. */
async function setReversed({ clip }: { clip: Clip }, enabled: boolean): Promise<void> {
  if (state._busy) return U.toast(I18N.t('reverse.waitPrevious'));
  const selected = S.selectedClips().map((entry) => entry.clip);
  const eligible = selected.filter(_eligible);
  const clips = eligible.length > 0 ? eligible : [clip].filter(_eligible);
  if (clips.length === 0) {
    redraw('panel');
    return U.toast(I18N.t('reverse.selectClip'));
  }
  state._busy = true;
  try {
    await (enabled ? turnBackwards(clips) : turnForwards(clips));
  } finally {
    state._busy = false;
    redraw('panel');
  }
}

/** Makes the files of all reversed clips anew that are gone, as after the temporary folder was cleaned. */
async function ensureAll(): Promise<void> {
  const { project } = S;
  const clips = [...S.everyClip()].filter(({ reversed }) => reversed);
  showClips(state, 'reverseProgress');
  state._progN = clips.length;
  for (const [i, { id, mediaId, reverse }] of clips.entries()) {
    state._progIdx = i;
    const media = S.mediaById(mediaId);
    let file: Clip['reverse'] = null;
    try {
      if (media && reverse)
        file = { ...reverse, path: await reversedFile(media, reverse.srcIn, reverse.srcDur) };
    } catch (error) {
      console.warn('reverse:', error);
      continue;
    }
    if (S.project !== project) return;
    // An undo may have put another record in its place.
    const clip = [...S.everyClip()].find((one) => one.id === id);
    if (!clip?.reversed) continue;
    Object.assign(clip, { reversed: file !== null, reverse: file });
    if (file?.path !== reverse?.path) renewCleanSound(clip);
    // Its players may have been opened while there was no file.
    Playback.invalidateClip(id);
  }
}

export const ReverseFx = Object.assign(state, { setReversed, ensureAll, _eligible, _freshSfxPath });
