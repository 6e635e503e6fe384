// Naming a clip in its block.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { el } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { CLIP_NAME_LENGTH } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { _clipNode } from '../view/block-place';
import { automaticLabel } from '../view/label';

interface Renaming {
  clipId: string;
  field: HTMLInputElement;
  /** What stood in the field at first. */
  before: string;
}

let renaming: Renaming | null = null;
/** The field leaves one block for another, and would lose the keys by it. */
let moving = false;

/** The clip's own name, else what its block shows; empty without a block. */
export const clipLabel = (clip: Clip): string =>
  clip.name?.trim() || (_clipNode(clip) ? automaticLabel(clip, S.mediaById(clip.mediaId)) : '');

function putField(block: HTMLElement, field: HTMLInputElement): void {
  let label = block.querySelector('.clip-label');
  if (!label) {
    // The block is too narrow for a text.
    label = el('div', 'clip-label');
    block.append(label);
  }
  moving = true;
  label.replaceChildren(field);
  moving = false;
  block.classList.add('renaming');
}

function end(save: boolean): void {
  if (!renaming) return;
  const { clipId, field, before } = renaming;
  renaming = null;
  const clip = S.findClip(clipId)?.clip;
  if (clip && save) setName(clip, field.value.trim(), before);
  redraw('timeline');
  if (S.selection.includes(clipId)) redraw('panel');
}

function setName(clip: Clip, text: string, before: string): void {
  const old = clip.name ?? '';
  const name = !old && text === before ? '' : text;
  if (name === old) return;
  S.edit(() => {
    if (name) clip.name = name;
    else delete clip.name;
  });
}

function makeField(text: string): HTMLInputElement {
  const field = el('input');
  field.maxLength = CLIP_NAME_LENGTH;
  field.value = text.replace(/\s+/g, ' ').slice(0, CLIP_NAME_LENGTH);
  field.placeholder = I18N.t('tl.clipRenamePh');
  field.title = I18N.t('tl.clipRenameTip');
  for (const type of ['pointerdown', 'mousedown', 'click', 'dblclick', 'contextmenu', 'keyup'] as const) {
    field.addEventListener(type, (event) => event.stopPropagation());
  }
  field.addEventListener('keydown', (event) => {
    // Saving works from here too.
    if (!event.ctrlKey && !event.metaKey) event.stopPropagation();
    if (event.key === 'Enter') end(true);
    else if (event.key === 'Escape') end(false);
  });
  field.addEventListener('blur', () => {
    // Another window in front leaves the field as it is.
    if (!moving && document.activeElement !== field) end(true);
  });
  return field;
}

export function renameClip(clip: Clip, block = _clipNode(clip)): void {
  if (!block) return;
  if (S.findClip(clip.id)?.track.locked) {
    U.toast(I18N.t('tl.clipRenameLocked'));
    return;
  }
  end(true);
  const field = makeField(clipLabel(clip));
  renaming = { clipId: clip.id, field, before: field.value.trim() };
  putField(block, field);
  field.focus();
  field.select();
}

/** A redraw makes all blocks anew; the field moves over with what has been typed so far. */
export function keepRenaming(clip: Clip, block: HTMLElement): void {
  if (renaming?.clipId !== clip.id) return;
  const { field } = renaming;
  putField(block, field);
  queueMicrotask(() => field.focus());
}
