// A sheet of what is drawn on the picture while it is edited.
import { Canvas } from '../../../editor/canvas/canvas';
import { _drawGizmo } from '../../../editor/canvas/gizmo/draw';
import { _drawMaskGizmo } from '../../../editor/canvas/masks/gizmo';
import { S } from '../../../editor/model/s';
import type { Clip, ClipMask, MediaItem } from '../../../editor/model/types';
import { Preview } from '../../../editor/preview/preview';
import { clip, drawFilm, H, placed, W, type Sheet } from './film';

/** Pixels of the screen on which the preview shows the frame. */
const SHOWN = { width: 640, height: 360 };

/**
 * One keyframe a second, from 0 on: `keys(-500, 0, 500, 300)` has its last one at second 3. At
 * 1.5, the second moment of the sheet, the clip is between two of them.
 */
const keys = (...values: number[]) => values.map((v, i) => ({ t: i, v }));

const EDITED: Record<string, Partial<Clip>> = {
  film: {},
  small: placed({ scale: 0.05 }),
  turned: placed({ scale: 0.5, rotation: 30 }),
  enlarged: placed({ scale: 1.5, rotation: 10 }),
  'at the border': placed({ scale: 0.3, x: 600, y: 400 }),
  moving: { ...placed({ scale: 0.3 }), kf: { x: keys(-500, 0, 500, 300), y: keys(0, -250, 0, 250) } },
};

/** The places of the picture that the masks are tried on. */
const turned = placed({ scale: 0.8, rotation: 20 });
const stretched = placed({ scale: 0.8, scaleX: 0.5, rotation: 20, flipH: true });

/**
 * Each mask comes with the placement of the clip that bears it, so that the handles are also seen
 * on a turned, stretched or flipped picture.
 */
const MASKED: Record<string, [mask: Partial<ClipMask>, on: Partial<Clip>]> = {
  rect: [{ type: 'rect', radius: 0.2, rotation: 30 }, {}],
  circle: [{ type: 'circle', w: 0.8 }, turned],
  star: [{ type: 'star', rotation: 30 }, stretched],
  linear: [{ type: 'linear', h: 0.3, rotation: 10 }, turned],
  'beyond the frame': [{ type: 'rect', w: 1.2, h: 1.2 }, {}],
  small: [{ type: 'circle', w: 0.04, h: 0.04 }, {}],
};

/** Draws the film, and lets the picture seem to be shown in the window. */
function show(g: CanvasRenderingContext2D, time: number, edited: Clip): void {
  // Has to come first, because `drawFilm` starts a new project and puts the library into
  // `S.media`, which would undo the next line. The library has no item with the id "day".
  drawFilm(g, time, [edited, clip('night')]);
  S.media = [{ id: 'day', type: 'image', width: W, height: H } as MediaItem];
  S.selection = [edited.id];
  S.playhead = time;
  const canvas = { getBoundingClientRect: () => SHOWN } as HTMLCanvasElement;
  Object.assign(Preview, { canvas, ctx: g });
}

export const EDITING: Record<string, Sheet> = {
  handles: {
    looks: Object.keys(EDITED),
    moments: [0, 1.5],
    size: 2.5,
    draw(g, look, time) {
      show(g, time, { ...clip('day'), ...EDITED[look] });
      // Shared state that outlives a picture, so it is set for each one: false at 0, true at 1.5.
      Canvas._kfNear = time > 0;
      _drawGizmo(g, time, W, H);
    },
  },
  'mask-handles': {
    looks: Object.keys(MASKED),
    moments: [0],
    size: 2.5,
    draw(g, look, time) {
      const [mask, on] = MASKED[look];
      const day = clip('day');
      // The mask is merged field by field. Spreading `mask` over the clip as it is would lose the
      // defaults of all fields that the look doesn't name.
      const edited = { ...day, ...on, mask: { ...day.mask, ...mask } };
      show(g, time, edited);
      // Gets the same clip that was just drawn, so the handles belong to the mask seen in the
      // picture.
      _drawMaskGizmo(g, edited, time);
    },
  },
};
