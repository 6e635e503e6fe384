// Uses the mouse on the preview's picture in a page test; places are project pixels.
import { Canvas } from '../../editor/canvas/canvas';
import { S } from '../../editor/model/s';
import type { Clip, ClipTransform, MediaItem } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import preview from '../../editor/preview/view/preview.html?raw';
import '../../editor/styles/editor.css';

/** The picture has half the project's size on the screen. */
export function openPicture(): void {
  document.body.innerHTML = `${preview}<div id="toast"></div>`;
  document.getElementById('previewWrap')!.style.cssText =
    'flex: none; padding: 0; width: 960px; height: 540px';
  S.newProject();
  Preview.init();
  Canvas.initGizmo();
}

/** A picture of the frame's proportions from the first second to the fifth, on a track above all others. */
export function addClip(transform: Partial<ClipTransform> = {}, changes: Partial<Clip> = {}): Clip {
  S.media = [{ id: 'picture', type: 'image', width: 320, height: 180 } as MediaItem];
  const clip = { ...S.makeClip(S.media[0], 0, 5), ...changes };
  Object.assign(clip.transform, transform);
  S.project.tracks.unshift({ ...S.makeTrack('video', ''), clips: [clip] });
  return clip;
}

type Spot = readonly [x: number, y: number];

export function mouse(type: string, [x, y]: Spot, init: PointerEventInit = {}): void {
  const { left, top, width } = Preview.canvas.getBoundingClientRect();
  const scale = width / S.canvasSize().w;
  const place = { clientX: left + x * scale, clientY: top + y * scale };
  Preview.canvas.dispatchEvent(
    new PointerEvent(type, { bubbles: true, cancelable: true, ...place, ...init }),
  );
}

export function drag(path: readonly Spot[], init: PointerEventInit = {}): void {
  mouse('pointerdown', path[0], { buttons: 1, ...init });
  for (const spot of path.slice(1)) mouse('pointermove', spot, { buttons: 1, ...init });
  mouse('pointerup', path.at(-1)!, init);
}

export const click = (spot: Spot, init?: PointerEventInit): void => drag([spot], init);
