// After a jump the preview keeps its last frame until all pictures of the new one are there.
import { redraw } from '../base/redraw';
import { byId } from '../base/window/elements';
import { Preview } from '../preview/preview';
import { pictureTime } from './shown-time';
import { state } from './state';

/** Milliseconds for which one slow film may hold up all the others. Then the user is told that it is loading. */
const MOST_WAIT = 2000;

let last: CanvasRenderingContext2D | undefined;
/** Milliseconds of the clock since which the last frame stands in for the new one; 0 when it doesn't. */
let standsSince = 0;
let giveUp: ReturnType<typeof setTimeout> | undefined;

function copy({ canvas }: CanvasRenderingContext2D, to: CanvasRenderingContext2D): void {
  const { width, height } = to.canvas;
  to.reset();
  to.drawImage(canvas, 0, 0, width, height);
}

/** Takes half a millisecond, so that every frame can be kept. */
function keepFrame(): CanvasRenderingContext2D {
  const { width, height } = Preview.ctx.canvas;
  last ??= document.createElement('canvas').getContext('2d', { alpha: false })!;
  Object.assign(last.canvas, { width, height });
  copy(Preview.ctx, last);
  return last;
}

/** Without its lowest film or picture the frame would be black. */
function lacksGround(): boolean {
  const shown: string[] = [];
  Preview.forEachVisual(pictureTime(), ({ id }) => {
    const entry = state._elements.get(id);
    if (entry?.video ?? entry?.img) shown.push(id);
  });
  return state._awaited.has(shown[0]);
}

/** `draw` draws the frame in the preview. */
export function drawWhole(draw: () => void): void {
  const before = last && standsSince ? last : keepFrame();
  state._frame++;
  state._awaited.clear();
  draw();
  clearTimeout(giveUp);
  const notice = byId('pictureLoading');
  if (state._awaited.size === 0) {
    standsSince = 0;
    notice.hidden = true;
    return;
  }
  standsSince ||= performance.now();
  const left = standsSince + MOST_WAIT - performance.now();
  notice.hidden = left > 0;
  if (left > 0) giveUp = setTimeout(redraw, left, 'frame');
  if (left > 0 || lacksGround()) copy(before, Preview.ctx);
}
