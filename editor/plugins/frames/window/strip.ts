// The frames of a state side by side, in their order.
import type { ListItem } from '../../../../common/bridge';
import { own } from '../../../../common/records';
import { byId, el, explain, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import type { FramesContext, StateFrames } from '../context';
import { _wybierz, state } from '../state';
import { _nazwaObrazu, frameImage } from '../thumbs';
import { isAfter } from './drag';
import { _upuszczanie, dragFrame } from './drops';
import { countIn } from './sequence';

/** A frame in the strip. */
function _kafel(ctx: FramesContext, item: ListItem, j: number, isOwn: boolean): HTMLElement {
  const image = frameImage(ctx, item);
  const look = [
    'pwf-frame pwf-checkers',
    !isOwn && 'builtin',
    !image && 'missing',
    j === state._sel && 'selected',
  ];
  const tile = el('button', look.filter(Boolean).join(' '));
  tile.append(image ?? textEl('span', '', '?'), textEl('span', 'pwf-number num', String(j + 1)));
  const count = countIn(ctx, item);
  if (count > 1) tile.append(textEl('span', 'pwf-times num', `×${count}`));
  const name = _nazwaObrazu(own(item, ctx.F.image));
  tile.title = isOwn ? name : `${name} — ${I18N.t('pwf.builtinTip')}`;
  tile.addEventListener('click', () => {
    state._play = false;
    _wybierz(j);
  });
  dragFrame(tile, j);
  _upuszczanie(tile, (event) => (isAfter(tile, event) ? j + 1 : j));
  return tile;
}

export function drawStrip(ctx: FramesContext, { klatki, isOwn }: StateFrames): void {
  const add = textEl('button', 'pwf-frame pwf-add', '＋');
  explain(add, I18N.t('pwf.addTip'));
  add.addEventListener('click', () => byId('pwfFilter').focus());
  _upuszczanie(add, () => klatki.length);
  byId('pwfStrip').replaceChildren(...klatki.map((item, j) => _kafel(ctx, item, j, isOwn)), add);
}

/** Marks the frame that the preview shows; −1: none. */
export function markPlaying(j: number): void {
  for (const [i, tile] of [...byId('pwfStrip').children].entries()) tile.classList.toggle('playing', i === j);
}
