// The keyframe editor: all moving properties of a clip at once, with a graph and tools for many keys.
import { onRedraw, redraw } from '../base/redraw';
import { byId } from '../base/window/elements';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { keyframeRows } from '../timeline/menus/clip-menu';
import { wireButtons } from './input/buttons';
import { wireFields } from './input/fields';
import { handleEsc, handleKey } from './input/keys';
import { wireMouse } from './input/mouse';
import { state } from './state';
import { _followSelection, hasKeys, open, refresh } from './window/open';
import { _applyPos, wirePlace } from './window/place';

export const isOpen = (): boolean => state.clipId !== null;
const isDetached = (): boolean => state._child !== null;

function init(): void {
  state._box = byId('kfeBox');
  wireButtons();
  wireFields();
  wireMouse();
  wirePlace();
  onRedraw('keyframes', refresh);
  S.on('selection', _followSelection);
  keyframeRows.unshift({
    label: 'ctx.kfEditor',
    tip: 'ctxTip.kfEditor',
    when: hasKeys,
    run: ({ clip }) => open(clip.id),
  });
  I18N.onChange(() => {
    // In its own window the texts of the page don't reach it.
    I18N.apply(state._box);
    redraw('keyframes');
  });
  window.addEventListener('resize', () => {
    if (!isOpen() || isDetached()) return;
    _applyPos();
    redraw('keyframes');
  });
}

export const KfEditor = Object.assign(state, {
  init,
  /** While it lies over the program, all keys are its own. */
  capturesMainKeys: (): boolean => isOpen() && !isDetached(),
  handleKey,
  handleEsc,
});
