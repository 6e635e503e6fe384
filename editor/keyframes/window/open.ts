// Opens the editor for a clip, and keeps it up to date.
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { Playback } from '../../playback/playback';
import { chosenKeys } from '../operations/selection';
import { keys, propsFor } from '../properties';
import { editedClip, state } from '../state';
import { render } from '../view/render';
import { close } from './close';
import { detach, showDialog, wasDetached } from './dock';

/** Sounds and backgrounds have nothing that could move. */
export const hasKeys = ({ clip, track }: ClipEntry): boolean => track.type !== 'audio' && clip.type !== 'bg';

function _setClip(clip: Clip): void {
  state._cancelDrag?.();
  const props = propsFor(clip);
  state.clipId = clip.id;
  state.sel = [];
  state.focus = props.find((p) => keys(clip, p).length > 0) ?? props[0];
  state.view = { t0: 0, t1: clip.duration };
}

export function open(id: string): void {
  const clip = S.findClip(id)?.clip;
  if (!clip) return;
  if (Playback.playing) Playback.pause();
  _setClip(clip);
  const since = S.playhead - clip.start;
  if (since < -1e-6 || since > clip.duration + 1e-6) Playback.seek(clip.start);
  if (state._child) {
    render();
    state._child.focus();
    return;
  }
  showDialog();
  if (wasDetached()) detach();
}

/** After any change, also of others: the clip may be gone, and keys with it. */
export function refresh(): void {
  if (state.clipId === null) return;
  const clip = editedClip();
  if (!clip) return close();
  // After an undo the keys are where they were before, and what lies at the selected times are others.
  if (!state._cancelDrag && chosenKeys(clip).size < state.sel.length) state.sel = [];
  render();
}

/** In its own window the editor shows what is selected. The playhead stays: the user may be about to paste there. */
export function _followSelection(): void {
  const [entry, ...others] = S.selectedClips();
  if (!state._child || !entry || others.length > 0) return;
  if (entry.clip.id === state.clipId || !hasKeys(entry)) return;
  _setClip(entry.clip);
  redraw('keyframes');
}
