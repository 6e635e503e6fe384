// What the mouse does on the blocks of clips.
import { openTab } from '../../base/window/open-tab';
import { S } from '../../model/s';
import type { ClipEntry } from '../../model/types';
import { blockKindOf, titles } from '../kinds';
import { _clipContextMenu } from '../menus/clip-menu';
import { snapToPrevious } from '../edits/commands';
import { Compound } from '../edits/compound';
import { controlOf, dragControl } from './controls';
import { _onClipMouseDown, pressedEdge, selectByPress, takeClip } from './drag';
import { momentOf, pressMarker } from '../view/markers';
import { state } from '../state';

interface Hit extends ClipEntry {
  block: HTMLElement;
  /** The part of the block under the mouse. */
  part: HTMLElement;
}

/**
 * Goes from the event's target up to the block around it and looks the clip up by the block's id.
 * Null outside the blocks, and also when the model has no such clip.
 */
function hit({ target }: Event): Hit | null {
  const part = target as HTMLElement;
  const block = part.closest<HTMLElement>('.clip');
  const entry = S.findClip(block?.dataset.clip ?? '');
  return block && entry && { ...entry, block, part };
}

/**
 * The order decides who gets the press: a marker, then the volume line or a fade handle, and the
 * clip itself last.
 */
function press(event: PointerEvent): void {
  const found = hit(event);
  if (!found) return;
  const { clip, track, block, part } = found;
  const moment = momentOf(clip, block, part);
  const control = controlOf(part);
  if (moment) pressMarker(event, clip, moment);
  else if (control && event.button === 0 && !track.locked) {
    // Worked out at the press and kept, because dragControl calls takeClip only later, when a drag
    // on the volume line first goes sideways.
    const edge = pressedEdge(event, block);
    if (selectByPress(event, clip, edge))
      dragControl(event, control, clip, block, () => takeClip(event, clip, track, edge));
  } else if (!part.matches('.clip-transition')) _onClipMouseDown(event, clip, track, block);
}

/**
 * Without a clip under the mouse the event is left alone. On a marker the right click removes it
 * instead of opening the menu.
 */
function openMenu(event: MouseEvent): void {
  const found = hit(event);
  if (!found) return;
  event.preventDefault();
  const { clip, track, block, part } = found;
  const moment = momentOf(clip, block, part);
  if (moment) moment.remove();
  else _clipContextMenu(event, clip, track);
}

function selectAndOpen(clipId: string, tab: string): void {
  S.select([clipId]);
  openTab(tab);
}

/**
 * Presses on a transition don't reach the clip drag, so it takes a whole click to select the clip
 * and open the tab.
 */
function click(event: MouseEvent): void {
  const found = hit(event);
  if (found?.part.matches('.clip-transition')) selectAndOpen(found.clip.id, 'transition');
}

/**
 * The first match wins: a clip with a block kind opens that kind's tab even if its type is "text".
 */
function doubleClick(event: MouseEvent): void {
  const found = hit(event);
  if (!found) return;
  const { clip, track } = found;
  const kind = blockKindOf(clip);
  if (kind) selectAndOpen(clip.id, kind.tab);
  else if (clip.type === 'text') titles.edit(clip);
  else if (S.isCompound(clip)) Compound.explode({ clip, track });
  else snapToPrevious(clip, track);
}

/**
 * The listeners sit on the container of the rows, so they go on working when a redraw replaces the
 * blocks.
 */
export function wireBlocks(): void {
  const { tracks } = state.els;
  tracks.addEventListener('pointerdown', press);
  tracks.addEventListener('contextmenu', openMenu);
  tracks.addEventListener('click', click);
  tracks.addEventListener('dblclick', doubleClick);
}
