// Takes the noise out of the sound of clips, or gives it back.
import { reason } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { hasSound } from '../../media/kinds';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { denoiseModeName } from '../../sound/filters/denoise-modes';
import { fitClips, sayWhyNot } from '../../timeline/edits/groups';
import { type Pieces, watchCuts } from '../../timeline/placing/pieces';
import { replay } from '../replay';
import { denoiseClip, giveNoiseBack } from './file';
import { inTurn } from './turns';

async function switchOn(clips: Clip[], pieces: Pieces, mode: string | undefined): Promise<void> {
  const isClean = new Map<string, boolean>();
  let failure: unknown;
  const clean = async (copy: Clip): Promise<void> => {
    const { denoiseMode } = copy.audio;
    if (mode) copy.audio.denoiseMode = mode;
    try {
      await denoiseClip(copy, S.mediaById(copy.mediaId)!);
      copy.audio.denoise = true;
      isClean.set(copy.id, true);
    } catch (error) {
      console.warn('odszumianie:', error);
      // It goes on playing what it has.
      copy.audio.denoiseMode = denoiseMode;
      isClean.set(copy.id, false);
      failure = error;
    }
  };
  const title = I18N.t('progress.denoise', {
    mode: denoiseModeName(mode || clips[0].audio.denoiseMode || 'std'),
  });
  const { done } = await replay({ title, host: 'sound', noCancel: true }, pieces, clean, () => {});
  if (done === 0) return;

  const ok = [...isClean.values()].filter(Boolean).length;
  const fail = isClean.size - ok;
  if (fail > 0) return U.toast(`${I18N.t('audio.denoiseResult', { ok, fail })}\n${reason(failure)}`, true);
  U.toast(ok > 1 ? I18N.t('audio.denoiseEnabledCount', { n: ok }) : I18N.t('audio.denoiseEnabledOne'));
}

async function switchOff(pieces: Pieces): Promise<void> {
  const { done: n } = await replay(
    { title: null },
    pieces,
    async ({ audio }) => giveNoiseBack(audio),
    () => {},
  );
  if (n > 0)
    U.toast(n > 1 ? I18N.t('audio.denoiseDisabledCount', { n }) : I18N.t('audio.denoiseDisabledOne'));
}

/** For the selected clips that have sound, else for the entry's. Without a `mode` each clip keeps its own. */
export async function setDenoise({ clip }: { clip: Clip }, enabled: boolean, mode?: string): Promise<void> {
  const clips = fitClips(clip, ({ mediaId }) => hasSound(S.mediaById(mediaId)));
  const n = clips.length;
  if (n === 0) sayWhyNot('audio.selectClipsWithSound');
  else {
    if (enabled) U.toast(n > 1 ? I18N.t('audio.denoisingCount', { n }) : I18N.t('audio.denoisingOne'));
    if (Playback.playing) Playback.pause();
    const { project } = S;
    // The user may cut them while another job goes first, too.
    const pieces = watchCuts(clips);
    await inTurn(async () => {
      if (S.project === project) await (enabled ? switchOn(clips, pieces, mode) : switchOff(pieces));
    });
  }
  redraw('panel');
}
