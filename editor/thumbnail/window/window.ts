// The window of the thumbnail creator: its tabs, its controls, and what they show.
import { openDialog } from '../../base/window/dialogs/dialogs';
import { byId, field, setSlider } from '../../base/window/elements';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { changed, showBy } from '../changed';
import { _bgSlack, _recropBg, LITTLE, resetBg, setBgZoom } from '../document/crop';
import { NEW, add } from '../document/elements';
import { checkpoint, redo, undo } from '../document/history';
import { grabFrame, loadImage } from '../document/pictures';
import { setFormat } from '../document/switch-format';
import type { FormatId } from '../document/types';
import { draw } from '../drawing/draw';
import { state } from '../state';
import { retitle } from '../templates/apply';
import { onPress, onPressBeside, onWheel } from './pointer';
import { save } from './save';
import { renderSelBox } from './selection-box';
import { renderColors, renderTemplates } from './template-panel';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';

const TABS = ['bg', 'tpl', 'add'];

export function showTab(id: string | undefined): void {
  state._tab = TABS.includes(id!) ? id! : 'bg';
  for (const part of document.querySelectorAll<HTMLElement>('#thumbModal [data-thumb-tab]'))
    part.ariaSelected = String(part.dataset.thumbTab === state._tab);
  for (const pane of document.querySelectorAll<HTMLElement>('#thumbModal [data-thumb-pane]'))
    pane.hidden = pane.dataset.thumbPane !== state._tab;
}

/** A slider with nothing to move is greyed out. */
function syncCrop(): void {
  const { bgSource, bgOff } = state;
  const { ex, ey } = _bgSlack();
  byId('thumbCrop').hidden = !bgSource;
  const show = (id: string, value: number, isOn: boolean): void => {
    const slider = byId<HTMLInputElement>(id);
    setSlider(slider, Math.round(value * 100));
    slider.disabled = !isOn;
  };
  show('thumbCropX', bgOff.x, ex > LITTLE);
  show('thumbCropY', bgOff.y, ey > LITTLE);
  show('thumbCropZ', bgOff.zoom, true);
}

/** What only a template has stands in the last row, which is hidden otherwise. */
function choose(id: string, value: string): void {
  const list = byId<HTMLSelectElement>(id);
  const own = list.options[list.length - 1];
  own.value = value;
  list.value = value;
  own.hidden = !own.selected;
}

function syncSettings(): void {
  field('thumbFormat').value = state.format;
  choose('thumbFilter', state.filter);
  choose('thumbVignette', String(state.vignette));
  // It keeps its room, so that the templates below stay where they are.
  byId('thumbOldTitle').style.visibility = state._byHand ? '' : 'hidden';
}

function _syncUndoBtns(): void {
  byId<HTMLButtonElement>('thumbUndo').disabled = state._hist.length === 0;
  byId<HTMLButtonElement>('thumbRedo').disabled = state._redo.length === 0;
}

/** Follows the project's shape until the user has chosen one. */
function chooseFormat(): void {
  const format: FormatId = S.project.ratio === '9:16' ? 'short' : 'yt';
  if (state._userPickedFormat || format === state.format) return;
  if (state.elements.length > 0) checkpoint();
  setFormat(format, true);
}

export async function open(): Promise<void> {
  if (Playback.playing) Playback.pause();
  openDialog('thumbModal');
  chooseFormat();
  changed('crop', 'colours', 'selection', 'settings', 'history');
  const needsFrame = !state.bg && S.totalDuration() > 0;
  // Before the frame, which may take seconds: the tab doesn't change under the user's hand.
  showTab(state._tab ?? (state.bgSource || needsFrame ? 'tpl' : 'bg'));
  if (!needsFrame) return;
  await grabFrame();
  // The user has done nothing yet that could be taken back.
  state._hist.pop();
  changed('history');
}

function wireSettings(): void {
  const onChange = (id: string, take: (value: string) => void): void =>
    byId(id).addEventListener('change', () => {
      checkpoint();
      take(field(id).value);
      changed();
    });
  onChange('thumbFormat', (value) => setFormat(value as FormatId));
  onChange('thumbFilter', (value) => (state.filter = value));
  onChange('thumbVignette', (value) => (state.vignette = Number(value)));
  byId('thumbSafeZone').addEventListener('change', ({ target }) => {
    state._safeZone = (target as HTMLInputElement).checked;
    changed();
  });
}

function wireCrop(): void {
  const onSlider = (id: string, take: (value: number) => void): void => {
    const slider = byId<HTMLInputElement>(id);
    slider.addEventListener('input', () => {
      checkpoint(`crop:${id}`);
      take(slider.valueAsNumber / 100);
      _recropBg();
      changed('crop');
    });
  };
  onSlider('thumbCropX', (x) => (state.bgOff.x = x));
  onSlider('thumbCropY', (y) => (state.bgOff.y = y));
  onSlider('thumbCropZ', setBgZoom);
}

function centre(): void {
  checkpoint();
  resetBg();
  changed('crop');
  U.toast(I18N.t('thumb.cropReset'));
}

export function init(): void {
  state.canvas = byId<HTMLCanvasElement>('thumbCanvas');
  state.ctx = state.canvas.getContext('2d')!;
  showBy('picture', draw);
  showBy('selection', renderSelBox);
  showBy('crop', syncCrop);
  showBy('history', _syncUndoBtns);
  showBy('templates', renderTemplates);
  showBy('colours', renderColors);
  showBy('settings', syncSettings);

  wireSettings();
  wireCrop();
  const clicks: Record<string, () => unknown> = {
    btnThumbnail: open,
    thumbUndo: undo,
    thumbRedo: redo,
    thumbCropReset: centre,
    thumbGrabFrame: grabFrame,
    thumbLoadImage: () => loadImage(true),
    thumbAddImage: () => loadImage(false),
    thumbNext: () => showTab('tpl'),
    thumbSave: save,
  };
  for (const [id, make] of Object.entries(NEW)) clicks[id] = () => add(make());
  for (const [id, run] of Object.entries(clicks)) byId(id).addEventListener('click', () => void run());
  for (const tab of document.querySelectorAll<HTMLElement>('#thumbModal [data-thumb-tab]'))
    tab.addEventListener('click', () => showTab(tab.dataset.thumbTab));
  byId('thumbText').addEventListener('input', retitle);
  state.canvas.addEventListener('pointerdown', onPress);
  state.canvas.parentElement!.addEventListener('pointerdown', onPressBeside);
  state.canvas.addEventListener('wheel', onWheel, { passive: false });
  renderTemplates();
  _syncUndoBtns();
  I18N.onChange(() => {
    renderTemplates();
    renderColors(true);
    renderSelBox();
  });
}
