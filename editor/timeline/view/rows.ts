// The rows of the tracks with the blocks of their clips.
import { el } from '../../base/window/elements';
import { looksSame } from '../../base/window/tooltips';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { placeBlock } from './block-place';
import { _clipEl, hasParts } from './blocks';
import { blockLabel } from './label';
import { timeToX } from './scale';
import { state } from '../state';
import { hasPartialWave } from './waves';

/** The blocks on the page: those in and near the view, since long films have most of theirs elsewhere. */
let blocks = new Map<Clip, HTMLElement>();
/** By track id. */
let rows = new Map<string, HTMLElement>();

/** The common frame of a track's row and its header, which have the same height and tint. */
export function trackBox(track: TimelineTrack, className: string): HTMLElement {
  const box = el('div', className);
  box.classList.toggle('compact', S.isBgTrack(track) || S.isLogoTrack(track));
  box.dataset.type = track.type;
  box.dataset.track = track.id;
  return box;
}

/** Leaves what is already there in its place, since moving it would take the focus from it. */
export function showIn(holder: HTMLElement, children: readonly HTMLElement[]): void {
  const isSame = children.every((child, i) => child === holder.children[i]);
  if (isSame && children.length === holder.children.length) return;
  // When the focus goes with one of them, the browser scrolls to the top.
  const { scrollTop } = holder;
  holder.replaceChildren(...children);
  holder.scrollTop = scrollTop;
}

function rowOf(track: TimelineTrack): HTMLElement {
  const fresh = trackBox(track, 'track-row');
  fresh.classList.toggle('locked', track.locked);
  fresh.classList.toggle('hidden-track', track.hidden);
  const row = rows.get(track.id) ?? fresh;
  row.className = fresh.className;
  return row;
}

/** Shows these clips as selected; the model isn't touched. */
export function markSelected(ids: readonly string[]): void {
  const selected = new Set(ids);
  for (const [clip, block] of blocks) block.classList.toggle('selected', selected.has(clip.id));
}

/** While a title is typed: drawing all blocks would hold up the letters. */
export function renewLabel(title: Clip): void {
  const label = blocks.get(title)?.querySelector('.clip-label');
  if (label) label.textContent = blockLabel(title, undefined);
}

const isNear = (clip: Clip): boolean =>
  timeToX(clip.start) < state.drawn.to && timeToX(endOf(clip)) > state.drawn.from;

/**
 * Makes every block anew, but leaves those on the page that would look the same: the browser lays out only
 * what has changed, and nothing moves away under the mouse. After a mere scroll only what has come near is made, and
 * after a zoom what shows more than its place.
 */
export function renderTracks(after?: 'scroll' | 'zoom'): void {
  const { tracks } = state.els;
  const before = blocks;
  // An undo brings other records, most of which look the same.
  const byId = new Map([...before].map(([{ id }, block]) => [id, block]));
  // What is in the user's hand comes back into view with the next move, and a name being typed stays.
  const isHeld = (clip: Clip): boolean =>
    state.dragged.has(clip) || before.get(clip)!.classList.contains('renaming');
  const isShown = (clip: Clip): boolean => isNear(clip) || (before.has(clip) && isHeld(clip));
  const blockOf = (clip: Clip, track: TimelineTrack): HTMLElement => {
    const old = before.get(clip) ?? byId.get(clip.id);
    if (old && after === 'scroll' && !hasPartialWave(clip)) return old;
    if (old) placeBlock(old, clip);
    if (old && after === 'zoom' && !old.hasChildNodes() && !hasParts(clip)) return old;
    const fresh = _clipEl(clip, track);
    return old && looksSame(old, fresh) ? old : fresh;
  };
  blocks = new Map();
  const all = S.project.tracks.map((track) => {
    const row = rowOf(track);
    for (const clip of track.clips.filter(isShown)) {
      const block = blockOf(clip, track);
      blocks.set(clip, block);
      if (block.parentElement !== row) row.append(block);
    }
    return row;
  });
  const shown = new Set(blocks.values());
  for (const block of before.values()) if (!shown.has(block)) block.remove();
  rows = new Map(all.map((row) => [row.dataset.track!, row]));
  showIn(tracks, all);
  markSelected(S.selection);
}
