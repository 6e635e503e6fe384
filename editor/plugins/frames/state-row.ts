// A state of an animated character with small pictures of its frames.
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { _klatki, type FramesContext, type FrameState, type StateFrames } from './context';
import { _mini } from './thumbs';

function countOf({ isOwn, klatki }: StateFrames, isShort: boolean): string {
  const n = klatki.length;
  if (isOwn) return isShort ? `✎ ${n}` : `✎ ${I18N.t('pwf.ownN', { n })}`;
  if (n === 0) return '—';
  return isShort ? String(n) : I18N.t('pwf.builtinN', { n });
}

/** With up to `most` pictures; a short one says only how many frames there are. */
export function stateRow(
  ctx: FramesContext,
  { value, label, isStray }: FrameState,
  most: number,
  isShort = false,
): HTMLButtonElement {
  const frames = _klatki(ctx, value);
  const row = el('button', `pwf-state${frames.isOwn ? ' own' : ''}${isStray ? ' stray' : ''}`);
  const pictures = el('span', 'pwf-minis');
  pictures.append(...frames.klatki.slice(0, most).map((item) => _mini(ctx, item)));
  const more = frames.klatki.length - most;
  if (more > 0 && !isShort) pictures.append(textEl('span', 'dim num', `+${more}`));
  row.append(textEl('span', '', label), textEl('span', 'pwf-count num', countOf(frames, isShort)), pictures);
  if (isShort) row.title = I18N.t(frames.isOwn ? 'pwf.ownTip' : 'pwf.builtinTip');
  return row;
}
