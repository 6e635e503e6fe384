// Keeps a picture of the panels on which a widget's other layers lie: they are large, and seldom change.
import { isOn } from '../../model/clips/clips';
import { KF } from '../../model/keyframes';
import { shownAt } from '../../preview/clip/shown';
import { isChanged } from '../../preview/clip/straight';
import { standing } from '../../preview/kinds';
import { state } from '../../preview/state';
import type { Ctx } from '../../preview/types';
import type { LayerEntry } from '../engine/types';
import { Plugins } from '../plugins';
import type { Built } from './build';

interface Ground {
  clipId: string;
  /** Of the lowest layers in the frame before. */
  looks: string[];
  picture: Ctx | null;
  /** The looks that `picture` has. */
  shown: string;
  /** ms */
  usedAt: number;
}

/** Each may be as large as a frame of the film. */
const MOST = 3;
/** ms after which a widget that isn't drawn any more makes room for another. */
const GONE = 1000;

const grounds: Ground[] = [];

/** Null for what may look different in the next frame, like letters that are being loaded. */
function lookOf({ typ, clip, asset }: LayerEntry, { T, r }: Built): string | null {
  const stands = typ === 'shape' ? standing.get('shape')!(clip, T) : typ === 'image' && Boolean(asset);
  if (!stands || isChanged(clip) || isOn(clip.fx) || isOn(clip.overlayFx) || KF.hasAny(clip)) return null;
  const [w, h] = r.def.canvas;
  const { start: _start, duration: _duration, ...look } = clip;
  const { place, anim, alpha } = shownAt(clip, T, w, h, 1) ?? {};
  return JSON.stringify([look, asset, place, anim, alpha]);
}

function looksOf(g: Ctx, built: Built): string[] {
  const { width, height } = g.canvas;
  const where = [width, height, g.getTransform(), Plugins.rev, state._fastActive].join();
  const looks: string[] = [];
  for (const layer of built.b.warstwy) {
    const look = lookOf(layer, built);
    if (look === null) break;
    looks.push(where + look);
  }
  return looks;
}

/** Null while others need the memory. */
function groundOf(clipId: string): Ground | null {
  const now = performance.now();
  let ground = grounds.find((one) => one.clipId === clipId);
  if (!ground) {
    const i = grounds.findIndex(({ usedAt }) => now - usedAt > GONE);
    if (i >= 0) grounds.splice(i, 1);
    if (grounds.length === MOST) return null;
    ground = { clipId, looks: [], picture: null, shown: '', usedAt: now };
    grounds.push(ground);
  }
  ground.usedAt = now;
  return ground;
}

function renew(ground: Ground, { canvas: { width, height } }: Ctx): Ctx {
  ground.picture ??= document.createElement('canvas').getContext('2d')!;
  const { picture } = ground;
  if (picture.canvas.width === width && picture.canvas.height === height) picture.reset();
  else Object.assign(picture.canvas, { width, height });
  return picture;
}

/** Draws the lowest layers that look as in the frame before, and answers how many these are. `draw` draws one. */
export function drawGround(g: Ctx, built: Built, draw: (g: Ctx, layer: LayerEntry) => void): number {
  const ground = groundOf(built.clip.id);
  if (!ground) return 0;
  const looks = looksOf(g, built);
  const differs = looks.findIndex((look, i) => look !== ground.looks[i]);
  const count = differs < 0 ? looks.length : differs;
  ground.looks = looks;
  if (count === 0) return 0;
  const shown = looks.slice(0, count).join();
  if (shown !== ground.shown) {
    const picture = renew(ground, g);
    picture.setTransform(g.getTransform());
    for (const layer of built.b.warstwy.slice(0, count)) draw(picture, layer);
    ground.shown = shown;
  }
  g.save();
  g.resetTransform();
  g.drawImage(ground.picture!.canvas, 0, 0);
  g.restore();
  return count;
}

export function forgetGrounds(isLive: (clipId: string) => boolean): void {
  for (const ground of grounds.filter(({ clipId }) => !isLive(clipId)))
    grounds.splice(grounds.indexOf(ground), 1);
}
