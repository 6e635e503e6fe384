// A sheet of what is drawn on the picture while it is edited.
import { Canvas } from '../../../editor/canvas/canvas';
import { S } from '../../../editor/model/s';
import type { Clip, MediaItem } from '../../../editor/model/types';
import { Preview } from '../../../editor/preview/preview';
import { clip, drawFilm, H, placed, W, type Sheet } from './film';

/** Pixels of the screen on which the preview shows the frame. */
const SHOWN = { width: 640, height: 360 };

const keys = (...values: number[]) => values.map((v, i) => ({ t: i, v }));

const EDITED: Record<string, Partial<Clip>> = {
  film: {},
  small: placed({ scale: 0.05 }),
  turned: placed({ scale: 0.5, rotation: 30 }),
  enlarged: placed({ scale: 1.5, rotation: 10 }),
  'at the border': placed({ scale: 0.3, x: 600, y: 400 }),
  moving: { ...placed({ scale: 0.3 }), kf: { x: keys(-500, 0, 500, 300), y: keys(0, -250, 0, 250) } },
};

export const EDITING: Record<string, Sheet> = {
  handles: {
    looks: Object.keys(EDITED),
    moments: [0, 1.5],
    size: 2.5,
    draw(g, look, time) {
      const edited = { ...clip('day'), ...EDITED[look] };
      drawFilm(g, time, [edited, clip('night')]);
      S.media = [{ id: 'day', type: 'image', width: W, height: H } as MediaItem];
      S.selection = [edited.id];
      S.playhead = time;
      const canvas = { getBoundingClientRect: () => SHOWN } as HTMLCanvasElement;
      Object.assign(Preview, { canvas, ctx: g });
      Canvas._kfNear = time > 0;
      Canvas._drawGizmo(g, time, W, H);
    },
  },
};
