// The rows of the tracks with the blocks of their clips.
import { U } from '../base/u';
import { S } from '../model/s';
import type { Clip, TimelineTrack } from '../model/types';
import { _clipEl } from './blocks';
import { timeToX } from './scale';
import { state } from './state';

/** The blocks on the page: those in and near the view, since long films have most of theirs elsewhere. */
const blocks = new Map<Clip, HTMLElement>();

/** The common frame of a track's row and its header, which have the same height and tint. */
export function trackBox(track: TimelineTrack, className: string): HTMLElement {
  const box = U.el('div', className);
  box.classList.toggle('compact', S.isBgTrack(track) || S.isLogoTrack(track));
  box.dataset.type = track.type;
  box.dataset.track = track.id;
  return box;
}

const isNear = ({ start, duration }: Clip): boolean =>
  timeToX(start) < state.drawn.to && timeToX(start + duration) > state.drawn.from;

/** Shows these clips as selected; the model isn't touched. */
export function markSelected(ids: readonly string[]): void {
  const selected = new Set(ids);
  for (const [clip, block] of blocks) block.classList.toggle('selected', selected.has(clip.id));
}

function addBlocks(row: HTMLElement, track: TimelineTrack): void {
  const added = track.clips.filter((clip) => isNear(clip) && !blocks.has(clip));
  for (const clip of added) blocks.set(clip, _clipEl(clip, track));
  row.append(...added.map((clip) => blocks.get(clip)!));
}

export function renderTracks(): void {
  blocks.clear();
  const rows = S.project.tracks.map((track) => {
    const row = trackBox(track, 'track-row');
    row.classList.toggle('locked', track.locked);
    row.classList.toggle('hidden-track', track.hidden);
    addBlocks(row, track);
    return row;
  });
  state.els.tracks.replaceChildren(...rows);
  markSelected(S.selection);
}

/** After the view has moved: adds the blocks that came near and drops those that are far. */
export function moveTracks(): void {
  for (const [clip, block] of blocks) {
    // What is selected may be in the user's hand, and come along with the next move.
    if (isNear(clip) || block.classList.contains('selected')) continue;
    block.remove();
    blocks.delete(clip);
  }
  S.project.tracks.forEach((track, i) => addBlocks(state.els.tracks.children[i] as HTMLElement, track));
  markSelected(S.selection);
}
