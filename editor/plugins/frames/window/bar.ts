// The line over the preview: the state, whose frames it has, and its tempo.
import { byId, el, textEl, tickBox } from '../../../base/window/elements';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { _klatki, _maWbudowane, type FramesContext, type FrameState } from '../context';
import { przywroc, ustawTempo, usunStan } from '../edits';
import { _tempo } from '../tempo';
import { numberField } from './number-field';

/** 0, like an emptied field, leaves the tempo as it is. */
const FPS = { min: 0, max: 30, step: 1 };

function button(sign: string, label: TextKey, action: () => void): HTMLButtonElement {
  const made = textEl('button', 'btn small ghost', `${sign} ${I18N.t(label)}`);
  made.addEventListener('click', action);
  return made;
}

/**
 * Builds the whole line anew on every call; without a state it is left empty.
 */
export function drawBar(ctx: FramesContext, state: FrameState | undefined): void {
  const bar = byId('pwfBar');
  bar.replaceChildren();
  if (!state) return;
  const { t } = I18N;
  const { value: name, label, isOwn } = state;
  const { isOwn: hasOwn, klatki } = _klatki(ctx, name);
  const whose = hasOwn ? 'pwf.own' : klatki.length > 0 ? 'pwf.builtin' : 'pwf.empty';
  bar.append(textEl('b', '', label), textEl('span', `pwf-badge${hasOwn ? ' own' : ''}`, t(whose)));

  const { speed, custom } = ctx.F;
  const { fps, loop, source } = _tempo(ctx, name);
  // The tempo needs a place to be stored: the widget's list of speeds, or the item of a state that
  // the user made. Without either, both fields are shown but can't be changed.
  const canSet = Boolean(speed || (custom && source === 'custom'));
  // The field hands over 0 when emptied, and `|| fps` turns that into the tempo shown. The same
  // happens to 0.4, which rounds to 0, while 7.6 becomes 8.
  numberField(bar, t('pwf.fps'), fps, FPS, (typed) => ustawTempo('fps', Math.round(typed) || fps)).disabled =
    !canSet;
  const check = tickBox(t('pwf.loop'), loop, (isOn) => ustawTempo('loop', isOn));
  check.querySelector('input')!.disabled = !canSet;
  bar.append(check, el('span', 'pwf-space'));

  // Only for frames of the clip's own that have the plugin's to go back to; without those,
  // restoring would leave nothing to show.
  if (hasOwn && _maWbudowane(ctx, name)) {
    const restore = button('↺', 'pwf.restore', przywroc);
    restore.title = t('pwf.restoreTip');
    bar.append(restore);
  }
  // `isOwn` is about the state, `hasOwn` about its frames: a plugin's state with changed frames
  // can be restored but not deleted.
  if (isOwn && custom) bar.append(button('🗑', 'pwf.deleteState', () => void usunStan(name)));
}
