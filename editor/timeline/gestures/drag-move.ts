// Moving one clip: in time, to other tracks, and onto a new track.
import { clamp } from '../../base/values/numbers';
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { _clipNode, placeBlock } from '../view/block-place';
import type { ClipDrag } from './clip-drag';
import { rowOf } from './drag-blocks';
import { rowsInView } from './edge-scroll';
import { _miejsceWstawienia, borderAt, WSTAW_MIN_DY, type TrackInsertSpot } from './insert-spot';
import { addLayer } from '../placing/free-layer';
import { _compatible, _resolvedStart, resolveOverlapRipple } from '../placing/overlap';
import { _snapClip } from './snap';
import { state } from '../state';
import { addClip, removeClip } from '../placing/track-clips';

function makeInsertLine(): HTMLElement {
  const line = el('div', 'tl-insert');
  line.append(textEl('span', '', `➕ ${I18N.t('tl.insertTrackHere')}`));
  return line;
}

/**
 * Changes the model at once, also in the middle of a drag; the block on the screen is moved by
 * show().
 */
function changeTrack(clip: Clip, from: TimelineTrack, to: TimelineTrack): void {
  removeClip({ clip, track: from });
  addClip(to, clip);
}

export function moveDrag(
  clip: Clip,
  home: TimelineTrack,
  press: PointerEvent,
  points: readonly number[],
): ClipDrag {
  const from = clip.start;
  /** Shows where the clip will lie after the release. */
  const ghost = el('div', 'clip-ghost');
  const line = makeInsertLine();
  // The track that holds the clip in the model right now; it changes during the drag, and drop()
  // settles the clip there.
  let track = home;
  let spot: TrackInsertSpot | null = null;

  function chooseTrack({ clientY: y }: PointerEvent): void {
    // Decided anew at each movement, or a border that the mouse has left would still catch the
    // release.
    spot = null;
    const [first, end] = rowsInView();
    // Beyond the view the clip stays with the last row that is seen there.
    const seen = clamp(y, first, end - 1);
    // Measured each time, because scrolling moves the rows under a mouse that stands still.
    const rows = [...state.els.tracks.children].map((row) => row.getBoundingClientRect());
    const index = rows.findIndex(({ top, bottom }) => top <= seen && seen < bottom);
    if (index < 0) return;
    // A border counts only in view and after enough movement up or down, so that a sideways drag
    // beginning near a border makes no new track.
    const isAtBorder = seen === y && Math.abs(y - press.clientY) >= WSTAW_MIN_DY;
    const border = isAtBorder ? borderAt(y, rows[index], index) : null;
    if (border !== null) spot = _miejsceWstawienia(clip, border, track);
    const target = S.project.tracks[index];
    // While there is a spot the clip stays on its present track; the new one is made only at the
    // release.
    if (spot || target === track || target.locked || !_compatible(clip, target)) return;
    changeTrack(clip, track, target);
    track = target;
  }

  function show(): void {
    const row = rowOf(track);
    // There may be no block, since a redraw can leave out clips far from the view.
    const block = _clipNode(clip);
    if (block && block.parentElement !== row) row.append(block);
    if (spot) {
      ghost.remove();
      const { content, tracks } = state.els;
      // Index 0 has no row above it, so the line then lies at the upper edge of the list.
      const above = tracks.children[spot.idx - 1] as HTMLElement | undefined;
      line.style.top = `${above ? above.offsetTop + above.offsetHeight : tracks.offsetTop}px`;
      if (!line.isConnected) content.append(line);
    } else {
      line.remove();
      // The block follows the mouse at clip.start, while the ghost lies at the start that the
      // overlap rules would give.
      placeBlock(ghost, { start: _resolvedStart(track, clip, clip.start), duration: clip.duration });
      if (ghost.parentElement !== row) row.append(ghost);
    }
  }

  // Nothing else lies on the new track, so there is no overlap to resolve and nothing to sort.
  function dropOnNewTrack({ idx, type }: TrackInsertSpot): string {
    const added = addLayer(type, idx);
    changeTrack(clip, track, added);
    return I18N.t('tl.trackInserted', { name: added.name });
  }

  return {
    clips: [clip],
    changesTracks: true,
    edges: () => [clip.start, endOf(clip)],
    follow(seconds, pointer) {
      // The limit comes after snapping, so the start can't be negative. It is set before show(),
      // which places the ghost by it.
      clip.start = Math.max(0, _snapClip(from + seconds, clip.duration, points));
      chooseTrack(pointer);
      show();
    },
    drop() {
      if (spot) return dropOnNewTrack(spot);
      // Resolved before sorting, because making room can change the starts of other clips too.
      resolveOverlapRipple(track, clip);
      S.sortTrack(track);
      return '';
    },
    clear() {
      ghost.remove();
      line.remove();
    },
  };
}
