// Shape clips: figures filled with a colour or a gradient, frames and markers.
import { I18N } from '../../i18n/i18n';
import { registerClipTimes } from '../../model/clips/clip-times';
import type { Clip, ShapeData } from '../../model/types';
import { sources, standing } from '../../preview/kinds';
import { Frames } from '../frames/frames';
import { rasterAt, stands } from '../frames/raster';
import { rasterOf } from '../raster-cache';
import { planShape } from './draw-shape';
import { byId, defaults, LIST, name } from './list';

/** The picture of a shape clip; null when it has no record. Without a time frames are whole. */
export function raster(clip: Pick<Clip, 'id' | 'start' | 'shape'>, time?: number) {
  const { id, shape } = clip;
  if (!shape) return null;
  if (Frames.isFrame(shape)) return rasterAt(clip, shape, time);
  return rasterOf(id, JSON.stringify(shape), () => planShape(shape));
}

/** What the clip is called until the user gives it a name. */
function title(shape: ShapeData | undefined): string {
  if (Frames.isFrame(shape)) return Frames.name(Frames.byId(shape!.style));
  const figure = shape && byId(shape.kind);
  return figure ? name(figure) : I18N.t('shapes.generic');
}

function init(): void {
  sources.set('shape', raster);
  standing.set(
    'shape',
    ({ shape, start }, time) => !shape || !Frames.isFrame(shape) || stands(shape, time - start),
  );
  registerClipTimes({
    split(_, { shape }) {
      // The second piece goes on with the whole frame.
      if (shape?.draw) shape.draw = 0;
    },
    shift() {},
    scale(clip, factor) {
      const { shape } = clip;
      if (shape?.draw) clip.shape = { ...shape, draw: shape.draw * factor };
    },
  });
}

export const Shapes = { init, LIST, byId, name, title, defaults };
