// Takes what is dragged from the editor's other panels onto the tracks and clips.
import { el } from '../../base/window/elements';
import { endOf, type Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Transitions } from '../../preview/transitions/transitions';
import type { Spot } from '../../sound/sfx/sfx';
import { _clipNode, placeBlock } from '../view/block-place';
import { insertMedia, landing, type InsertOptions } from '../placing/place';
import { xToTime } from '../view/scale';
import { _snapPoints, _snapVal } from './snap';
import { state } from '../state';

/** The id of a media item travels under this type. */
export const MEDIA_DRAG = 'zx/media';

/** As for clips that are moved: near a notable time, exactly there. */
const dropTime = (event: DragEvent): number => _snapVal(xToTime(event), _snapPoints(null));

interface Draggable {
  /** What it falls on, which is marked. */
  find(event: DragEvent): HTMLElement | null;
  /** Where on the marked track it will lie, if that is known. */
  preview?(target: HTMLElement, event: DragEvent): Span | null;
  /** Whether it was taken. */
  land(target: HTMLElement, event: DragEvent): boolean;
}

const under =
  (selector: string) =>
  ({ target }: Event): HTMLElement | null =>
    (target as Element).closest<HTMLElement>(selector);

const trackUnder = under('.track-row');
const clipUnder = under('.clip');

/** Of the cut nearest to the mouse the clip before it: that one carries the transition. */
function clipBeforeCut(event: DragEvent): HTMLElement | null {
  const block = clipUnder(event);
  if (!block) return null;
  const { left, width } = block.getBoundingClientRect();
  const found = event.clientX < left + width / 2 && S.findClip(block.dataset.clip!);
  if (!found) return block;
  const { clip, track } = found;
  const before = track.clips.find(
    (other) => other.start < clip.start && Math.abs(endOf(other) - clip.start) <= Transitions.TOL,
  );
  return (before && _clipNode(before)) ?? block;
}

const spotOf = ({ dataset }: HTMLElement, event: DragEvent): Spot => ({
  trackId: dataset.track,
  time: dropTime(event),
});

const trackOf = ({ trackId }: Spot) => S.project.tracks.find(({ id }) => id === trackId);

/** False when the track is gone. */
export function insertMediaOn(item: MediaItem, spot: Spot, options?: InsertOptions): boolean {
  const track = trackOf(spot);
  if (track) insertMedia(item, track, spot.time, options);
  return track !== undefined;
}

/** With Alt it goes into free space and nothing is moved. */
const insertOptions = ({ altKey }: DragEvent): InsertOptions => (altKey ? { ripple: false } : {});

/** The browser tells only at the drop what is dragged. */
let draggedMedia: MediaItem | null = null;

const media: Draggable = {
  find: trackUnder,
  preview(row, event) {
    const spot = spotOf(row, event);
    const track = trackOf(spot);
    return draggedMedia && track ? landing(draggedMedia, track, spot.time, insertOptions(event)) : null;
  },
  land(row, event) {
    const item = S.mediaById(event.dataTransfer!.getData(MEDIA_DRAG));
    return item !== undefined && insertMediaOn(item, spotOf(row, event), insertOptions(event));
  },
};

export function dragMedia(tile: HTMLElement, item: MediaItem): void {
  tile.draggable = true;
  tile.addEventListener('dragstart', ({ dataTransfer }) => {
    draggedMedia = item;
    dataTransfer!.setData(MEDIA_DRAG, item.id);
    dataTransfer!.effectAllowed = 'copy';
  });
  tile.addEventListener('dragend', () => (draggedMedia = null));
}

/** What is under way that the library doesn't know. */
let dragged: Draggable | null = null;

function letDrag(tile: HTMLElement, thing: Draggable): void {
  tile.draggable = true;
  tile.addEventListener('dragstart', ({ dataTransfer }) => {
    dragged = thing;
    dataTransfer!.effectAllowed = 'copy';
  });
  tile.addEventListener('dragend', () => (dragged = null));
}

/** `land` gets the track and the second of the film under the mouse. */
export const dragOntoTrack = (tile: HTMLElement, land: (spot: Spot) => void): void =>
  letDrag(tile, {
    find: trackUnder,
    land(row, event) {
      land(spotOf(row, event));
      return true;
    },
  });

/** `land` acts on the selected clips: the one that the tile fell on, with those that are selected with it. */
const dragOnto =
  (find: Draggable['find']) =>
  (tile: HTMLElement, land: () => void): void =>
    letDrag(tile, {
      find,
      land({ dataset }) {
        if (!S.selection.includes(dataset.clip!)) S.select([dataset.clip!]);
        land();
        return true;
      },
    });

export const dragOntoClip = dragOnto(clipUnder);
export const dragOntoCut = dragOnto(clipBeforeCut);

export function wireDrops(): void {
  const { tracks } = state.els;
  const ghost = el('div', 'clip-ghost');
  let marked: HTMLElement | null = null;
  const mark = (target: HTMLElement | null, span: Span | null = null): void => {
    marked?.classList.remove('drop');
    target?.classList.add('drop');
    marked = target;
    if (target && span) {
      placeBlock(ghost, span);
      if (ghost.parentElement !== target) target.append(ghost);
    } else ghost.remove();
  };
  const thingOf = ({ dataTransfer }: DragEvent): Draggable | null =>
    dataTransfer?.types.includes(MEDIA_DRAG) ? media : dragged;

  const accept = (event: DragEvent): void => {
    const thing = thingOf(event);
    const target = thing?.find(event);
    if (!target) return;
    event.preventDefault();
    event.dataTransfer!.dropEffect = 'copy';
    mark(target, thing!.preview?.(target, event));
  };
  // A quick hand lets go before the browser has heard the answer to a later event.
  tracks.addEventListener('dragenter', accept);
  tracks.addEventListener('dragover', accept);
  tracks.addEventListener('dragleave', ({ relatedTarget }) => {
    if (!marked?.contains(relatedTarget as Node | null)) mark(null);
  });
  tracks.addEventListener('drop', (event) => {
    const target = marked;
    mark(null);
    if (target && thingOf(event)?.land(target, event)) event.preventDefault();
  });
}
