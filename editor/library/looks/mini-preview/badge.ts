// The small pictures on tiles: a still, which moves while the pointer rests on the tile.
import { workBuffer } from '../../../base/surface';
import { el } from '../../../base/window/elements';
import { S } from '../../../model/s';
import type { Ctx } from '../../../preview/types';
import { LOOP, type Drawer } from './drawers';
import { PH, PW, sampleA } from './scenes';

/** Pixels of a badge, enough for the widest tile. */
const W = 138;
const H = 78;

/** At most about 30 frames per second. */
const FRAME_MS = 33;

const _scratch = workBuffer();
/** The finished stills by kind and id, like "t:fade": panels are built anew often. */
const _static = new Map<string, HTMLCanvasElement>();
/** The one badge that is moving. */
let _anim: { badge: HTMLCanvasElement; request: number } | null = null;

const makeBadge = (): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width: W, height: H });

function show(badge: HTMLCanvasElement, picture: HTMLCanvasElement): void {
  const g = badge.getContext('2d')!;
  g.imageSmoothingQuality = 'high';
  g.drawImage(picture, 0, 0, badge.width, badge.height);
}

/** One effect that fails must not spoil the panel: its badge shows the plain sample. */
function drawFrame(badge: HTMLCanvasElement, draw: Drawer, phase: number, isStill: boolean): void {
  let g = blackFrame();
  try {
    draw(g, phase, isStill);
  } catch (error) {
    console.warn('A preview could not be drawn:', error);
    g = blackFrame();
    g.drawImage(sampleA(), 0, 0);
  }
  show(badge, g.canvas);
}

function blackFrame(): Ctx {
  const g = _scratch(PW, PH);
  g.fillRect(0, 0, PW, PH);
  return g;
}

/** Puts a badge on the tile. `key` names its still among all others. */
export function attach(tile: HTMLElement, key: string, draw: Drawer, animate: boolean): HTMLCanvasElement {
  const badge = makeBadge();
  const still = _static.get(key);
  if (still) show(badge, still);
  // An export needs the compositor's work surfaces for itself; the panel's next building makes the still.
  else if (!S.isExporting()) {
    drawFrame(badge, draw, 0.5, true);
    const copy = makeBadge();
    show(copy, badge);
    _static.set(key, copy);
  }
  if (animate) {
    tile.addEventListener('pointerenter', () =>
      _play(badge, (phase) => drawFrame(badge, draw, phase, false)),
    );
    tile.addEventListener('pointerleave', () => _stop(badge, key));
  }
  const box = el('span', 'tile-pic');
  box.append(badge);
  tile.prepend(box);
  return badge;
}

export function _play(badge: HTMLCanvasElement, redraw: (phase: number) => void): void {
  _stopAll();
  if (matchMedia('(prefers-reduced-motion: reduce)').matches || S.isExporting()) return;
  const start = performance.now();
  let last = -Infinity;
  const anim = { badge, request: 0 };
  const step = (now: number): void => {
    if (!badge.isConnected || _anim !== anim) return;
    if (now - last > FRAME_MS) {
      last = now;
      redraw((Math.max(0, now - start) / 1000 / LOOP) % 1);
    }
    anim.request = requestAnimationFrame(step);
  };
  _anim = anim;
  anim.request = requestAnimationFrame(step);
}

function _stop(badge: HTMLCanvasElement, key: string): void {
  if (_anim?.badge === badge) _stopAll();
  const still = _static.get(key);
  if (still && badge.isConnected) show(badge, still);
}

export function _stopAll(): void {
  if (_anim) cancelAnimationFrame(_anim.request);
  _anim = null;
}
