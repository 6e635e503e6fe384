// Where the dialog lies in the program's window: the user moves it by its head.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { clamp } from '../../base/values/numbers';
import { followPointer } from '../../base/window/pointer';
import { state } from '../state';
import { part } from '../view/parts';

const PLACE = 'zx-kfe-pos';
/** Pixels of the dialog that stay in sight. */
const VISIBLE = { x: 120, y: 48 };

/** From the middle of the window, in pixels. */
interface Offset {
  x: number;
  y: number;
}

function storedOffset(): Offset | null {
  const stored = storedJson(PLACE) as Partial<Offset> | null;
  return Number.isFinite(stored?.x) && Number.isFinite(stored?.y) ? (stored as Offset) : null;
}

let offset: Offset | null = null;

export function _applyPos(): void {
  const box = state._box;
  box.style.translate = '';
  offset ??= storedOffset();
  if (!offset || state._child) return;
  const { left, top, width } = box.getBoundingClientRect();
  offset = {
    x: clamp(offset.x, VISIBLE.x - left - width, innerWidth - VISIBLE.x - left),
    y: clamp(offset.y, -top, innerHeight - VISIBLE.y - top),
  };
  box.style.translate = `${Math.round(offset.x)}px ${Math.round(offset.y)}px`;
}

const isHead = ({ target }: Event): boolean => !state._child && !(target as Element).closest('button');

function _headDown(press: PointerEvent): void {
  if (press.button !== 0 || !isHead(press)) return;
  const start = offset ?? { x: 0, y: 0 };
  state._box.classList.add('lifted');
  followPointer(
    ({ clientX, clientY }) => {
      offset = { x: start.x + clientX - press.clientX, y: start.y + clientY - press.clientY };
      _applyPos();
    },
    () => {
      state._box.classList.remove('lifted');
      if (offset) settings.setItem(PLACE, JSON.stringify(offset));
    },
  );
}

function centre(event: MouseEvent): void {
  if (!isHead(event)) return;
  offset = null;
  settings.removeItem(PLACE);
  _applyPos();
}

export function wirePlace(): void {
  part('kfeHead').addEventListener('pointerdown', _headDown);
  part('kfeHead').addEventListener('dblclick', centre);
}
