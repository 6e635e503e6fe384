// Picks a rectangle on the picture, which the mouse wheel turns, for what is followed, read or magnified there.
import { redraw } from '../../base/redraw';
import { followPointer, holdKeys } from '../../base/window/pointer';
import { U } from '../../base/u';
import { radians, toTenths } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Ctx } from '../../preview/types';
import { YELLOW } from '../gizmo/colours';
import type { PickRect, Point, Press } from '../types';
import { _mousePos, screenPx } from '../view';
import { clipToEdit, exitModes, isAnotherSelected, startMode } from './mode';

/** Project pixels. */
const LEAST_SIDE = 12;
/** For one notch of the wheel. */
const DEGREES = 3;

// In pixels of the screen.
const DASHES = [6, 4];
const FONT = 13;

const between = (a: Point, b: Point): PickRect => ({
  x: Math.min(a.x, b.x),
  y: Math.min(a.y, b.y),
  w: Math.abs(a.x - b.x),
  h: Math.abs(a.y - b.y),
});

function drawRect(g: Ctx, { x, y, w, h }: PickRect, rot: number): void {
  const px = screenPx();
  g.translate(x + w / 2, y + h / 2);
  g.rotate(radians(rot));
  g.beginPath();
  g.rect(-w / 2, -h / 2, w, h);
  g.fillStyle = 'rgba(255,212,0,0.12)';
  g.fill();
  g.lineWidth = 2 * px;
  g.setLineDash(DASHES.map((length) => length * px));
  g.strokeStyle = YELLOW;
  g.stroke();
  if (rot === 0) return;
  g.font = `bold ${FONT * px}px Arial`;
  g.textAlign = 'center';
  g.fillStyle = YELLOW;
  g.fillText(`${I18N.figures(toTenths(rot))}°`, 0, -h / 2 - FONT * px * 0.6);
}

interface PickOptions {
  /** For whom it is; the picking ends when it's gone, or another one is selected. */
  clipId?: string;
  hint?: TextKey;
  toast?: TextKey;
}

/**
 * `pick` gets the box and the degrees by which it is turned about its middle, clockwise. The caller may hide a clip
 * meanwhile, by `hidden.clipId`.
 */
export function startRectPick(
  pick: (rect: PickRect, rot: number) => void,
  { clipId, hint, toast }: PickOptions = {},
): void {
  let rect: PickRect | null = null;
  let rot = 0;
  let letGo = (): void => {};

  function press(press: Press): void {
    const start = _mousePos(press);
    const freeKeys = holdKeys(exitModes);
    const unfollow = followPointer(
      (event) => {
        rect = between(start, _mousePos(event));
        redraw('frame');
      },
      (event) => {
        const { w, h } = (rect = between(start, _mousePos(event)));
        exitModes();
        if (Math.min(w, h) < LEAST_SIDE) U.toast(I18N.t('preview.rectTooSmall'), true);
        else pick(rect, rot);
      },
    );
    letGo = () => {
      freeKeys();
      unfollow();
    };
  }

  startMode(
    {
      isTool: true,
      isOver: () => clipId !== undefined && (!clipToEdit(clipId) || isAnotherSelected(clipId)),
      hover: () => 'crosshair',
      press,
      draw(g) {
        if (rect) drawRect(g, rect, rot);
      },
      wheel(notches) {
        const turned = rot - DEGREES * notches;
        rot = turned - 360 * Math.floor((turned + 180) / 360);
        redraw('frame');
      },
      end: () => letGo(),
    },
    hint ?? 'preview.rectPickHint',
    toast ?? 'preview.rectPickToast',
  );
}
