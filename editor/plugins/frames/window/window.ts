// The window in which the frames of an animated character are put together.
import { withNextPicture } from '../../../base/debounce';
import { closeDialog, openDialog } from '../../../base/window/dialogs/dialogs';
import { byId } from '../../../base/window/elements';
import { S } from '../../../model/s';
import { name } from '../../clip/resolve';
import { _ctx, _klatki, _stany } from '../context';
import { nowyStan } from '../edits';
import { zPlikow } from '../from-files';
import { overlay } from '../overlay';
import { stateRow } from '../state-row';
import { state, view, wybierzStan } from '../state';
import { _tempo } from '../tempo';
import { drawBar } from './bar';
import { _rysujInspektor } from './inspector';
import { handleKey as onKey, togglePlay } from './keys';
import { _rysujObrazy } from './pictures';
import { _rysujPodglad, type Animation } from './preview';
import { drawStrip } from './strip';

const ID = 'pwFramesModal';

export const otwarte = (): boolean => state._clipId !== '';

let animation: Animation | null = null;

export function close(): void {
  overlay.zamknij();
  state._clipId = '';
  animation = null;
  closeDialog(ID);
}

const SHOWN = 7;

/** All but the pictures on the right. What had the keyboard keeps it. */
function draw(): void {
  if (!otwarte()) return;
  const ctx = _ctx();
  // The clip was deleted, or its plugin went away.
  if (!ctx) return close();
  const focused = document.activeElement;
  const fieldName = focused instanceof HTMLInputElement && focused.type === 'number' ? focused.name : '';

  const states = _stany(ctx);
  const shown = states.find(({ value }) => value === state._stan) ?? states[0];
  state._stan = shown?.value ?? '';
  const frames = _klatki(ctx, state._stan);
  state._sel = Math.max(0, Math.min(state._sel, frames.klatki.length - 1));
  const { fps, loop } = _tempo(ctx, state._stan);
  animation = { ctx, klatki: frames.klatki, fps, loop };

  byId('pwfWidget').textContent = `— ${name(ctx.clip)}`;
  byId('pwfStates').replaceChildren(
    ...states.map((one) => {
      const row = stateRow(ctx, one, SHOWN, true);
      row.ariaPressed = String(one === shown);
      row.addEventListener('click', () => wybierzStan(one.value));
      return row;
    }),
  );
  byId('pwfNewState').hidden = !ctx.F.custom;
  drawBar(ctx, shown);
  drawStrip(ctx, frames);
  _rysujInspektor(ctx, frames);
  button('play').firstElementChild!.textContent = state._play ? '⏸' : '▶';
  button('onion').classList.toggle('on', state._cebula);
  if (fieldName)
    byId(ID)
      .querySelector<HTMLElement>(`[name="${CSS.escape(fieldName)}"]`)
      ?.focus();
}

const button = (action: string): HTMLButtonElement =>
  byId(ID).querySelector<HTMLButtonElement>(`[data-pwf="${action}"]`)!;

const drawSoon = withNextPicture(draw);

function _petla(): void {
  if (!animation) return;
  try {
    _rysujPodglad(animation);
  } catch (error) {
    console.warn('PWFrames:', error);
  }
  requestAnimationFrame(_petla);
}

export function open(clipId: string, key: string, name?: string): void {
  const isPlaying = animation !== null;
  Object.assign(state, { _clipId: clipId, _key: key, _sel: 0, _play: true, _t0: performance.now() });
  if (!_ctx()) {
    state._clipId = '';
    return;
  }
  if (name !== undefined) state._stan = name;
  openDialog(ID);
  draw();
  _rysujObrazy();
  if (!isPlaying) _petla();
}

export const handleKey = (press: KeyboardEvent): boolean => onKey(press, close);

function addState(): void {
  const field = byId('pwfNewState').querySelector('input')!;
  if (nowyStan(field.value)) field.value = '';
}

const ACTIONS: Record<string, () => unknown> = {
  undo: S.undo,
  redo: S.redo,
  close: async () => void ((await overlay.mayClose()) && close()),
  newState: addState,
  play: togglePlay,
  onion() {
    state._cebula = !state._cebula;
    drawSoon();
  },
  files: () => void zPlikow(),
  import: () => overlay.otworz(),
};

export function wire(): void {
  Object.assign(view, { _rysuj: drawSoon, _rysujObrazy });
  S.on('change', drawSoon);
  S.on('project', drawSoon);
  const dialog = byId(ID);
  dialog.addEventListener('click', ({ target }) => {
    const action = (target as Element).closest<HTMLElement>('[data-pwf]')?.dataset.pwf;
    if (action) ACTIONS[action]();
    else if (target === dialog && !overlay.otwarte()) close();
  });
  const newState = byId('pwfNewState').querySelector('input')!;
  newState.addEventListener('keydown', (press) => {
    press.stopPropagation();
    if (press.key === 'Enter' && !press.isComposing) addState();
  });
  const filter = byId<HTMLInputElement>('pwfFilter');
  filter.addEventListener('input', () => {
    state._filtr = filter.value;
    _rysujObrazy();
  });
  const replace = byId<HTMLInputElement>('pwfReplace');
  replace.addEventListener('change', () => (state._zamien = replace.checked));
}
