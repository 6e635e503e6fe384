// Listening to the tiles of the sound panel, one at a time.
import { reason } from '../../base/failure';
import { listen, soundStarts } from '../../base/players/listen';
import { releasePlayer } from '../../base/players/release-player';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { AudioEng } from '../../sound/audio-eng';
import { SFX } from '../../sound/sfx/sfx';
import { showPlaying } from '../media/audition';

export const previewState = {
  /** The built-in effect that is heard, or being rendered for that. */
  _previewSrc: null as AudioBufferSourceNode | null,
  _previewId: null as string | null,
  /** The file of the user that is heard. */
  _myAudio: null as HTMLAudioElement | null,
  _myPath: null as string | null,
};

/** How the play button of a file of the user is marked; those of effects bear the effect's id. */
export const myMark = (path: string): string => `my:${path}`;

export function playingMark(): string | null {
  const { _previewId, _myPath } = previewState;
  return _myPath === null ? _previewId : myMark(_myPath);
}

/** A sound may have two tiles: one stands among those used last. */
function _markPlaying(mark: string | null = null): void {
  for (const button of document.querySelectorAll<HTMLElement>('[data-sound]'))
    showPlaying(button, button.dataset.sound === mark);
}

function stopPreview(): void {
  previewState._previewSrc?.disconnect();
  Object.assign(previewState, { _previewSrc: null, _previewId: null });
  _markPlaying();
}

/** A second call for the same effect stops it. */
export async function preview(id: string): Promise<void> {
  const isSame = previewState._previewId === id;
  stopPreview();
  if (isSame) return;
  soundStarts(stopPreview);
  let player: AudioBufferSourceNode | null = null;
  const isCurrent = (): boolean => previewState._previewSrc === player;
  try {
    const ctx = AudioEng.ensureCtx();
    player = new AudioBufferSourceNode(ctx);
    Object.assign(previewState, { _previewSrc: player, _previewId: id });
    _markPlaying(id);
    const buffer = await SFX.render(id);
    // Another sound may have been chosen meanwhile.
    if (!isCurrent()) return;
    player.buffer = buffer;
    player.connect(AudioEng.master ?? ctx.destination);
    player.addEventListener('ended', () => isCurrent() && stopPreview());
    player.start();
  } catch (error) {
    if (isCurrent()) stopPreview();
    U.toast(`${I18N.t('sfx.playError')} ${reason(error)}`, true);
  }
}

export function _stopMyAudio(): void {
  if (previewState._myAudio) releasePlayer(previewState._myAudio);
  Object.assign(previewState, { _myAudio: null, _myPath: null });
  _markPlaying();
}

/** A second call for the same file stops it. */
export function previewMy(path: string): void {
  const isSame = previewState._myPath === path;
  _stopMyAudio();
  if (isSame) return;
  const failure = `${I18N.t('sfx.myMissing')} ${path}`;
  previewState._myAudio = listen(U.toFileURL(path), () => previewState._myAudio, _stopMyAudio, failure);
  previewState._myPath = path;
  _markPlaying(myMark(path));
}
