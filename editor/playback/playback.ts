// Plays the film in the preview, and shows it at the playhead.
import { onRedraw } from '../base/redraw';
import { BgRemove } from '../image/cut-out/bg-remove';
import { ImgBg } from '../image/keying/img-bg';
import { pictureAt } from '../media/gif';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { ModelEvents } from '../model/state';
import type { Snapshot } from '../model/texts';
import { _activeAV, beginningSoon, partsOf, sourceTime } from './active';
import {
  isAtEnd,
  pause,
  play,
  renderNow,
  seek,
  stepFrame,
  stop,
  toFrame,
  toggle,
  updateTimeLabel,
} from './clock';
import { inFile, ownPicture } from './frames';
import { playOn } from './play-on';
import { _entryFor, drop, dropUnused, forgetMedia, invalidateClip } from './players';
import { editTime } from './shown-time';
import { state } from './state';
import { refreshGains } from './sync';

/** The clips of the next project may have the same ids and other files. */
function onProject(): void {
  if (state._project === S.project) return;
  state._project = S.project;
  if (state.playing) stop();
  for (const id of state._elements.keys()) invalidateClip(id);
  BgRemove._cache.clear();
  ImgBg._cache.clear();
}

/** Lets go of what was kept for clips that are gone. */
function cleanupUnused(): void {
  // The clip that took their place may play on with their players.
  if (state.playing) playOn(_activeAV(S.playhead));
  dropUnused();
}

/** By the film that was left for a shorter one: where the playhead stood, and the end to which it was taken. */
const stood = new WeakMap<Snapshot, { at: number; end: number }>();

/**
 * Behind a film that has become shorter nobody would find the playhead, and the next clip would land there. Undo brings
 * it back too, unless the user has moved it.
 */
function stayInFilm(step: ModelEvents['change']): void {
  // What is in the user's hand may make the film longer again.
  if (S._gesture !== null) return;
  const before = step?.to && stood.get(step.to);
  if (before?.end === S.playhead) S.playhead = before.at;
  const end = S.totalDuration();
  if (S.playhead <= end) return;
  if (step) stood.set(step.from, { at: editTime(), end });
  S.playhead = end;
}

function init(): void {
  state._project = S.project;
  onRedraw('frame', () => {
    // The clock draws by itself, and an export needs the players where they are.
    if (!state.playing && !S.isExporting()) renderNow();
  });
  S.on('project', onProject);
  S.on('change', stayInFilm);
  Media.onRenew.push(({ id }) => forgetMedia(id));
}

export const Playback = Object.assign(state, {
  init,
  isAtEnd,
  play,
  pause,
  toggle,
  seek,
  stepFrame,
  toFrame,
  editTime,
  renderNow,
  updateTimeLabel,

  ownPicture,
  inFile,
  pictureAt,
  sourceTime,
  invalidateClip,
  forgetMedia,
  cleanupUnused,
  refreshGains,
  _entryFor,
  _drop: drop,
  partsOf,
  beginningSoon,
});
