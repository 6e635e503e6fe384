// The fields of a shape's record: figures and frames have defaults of their own.
import { Frames } from '../../../text/frames/frames';
import { Shapes } from '../../../text/shapes/shapes';
import type { ShapeData } from '../../../model/types';
import { recordFields } from '../record-fields';

export const shape = recordFields('shape', ({ shape }): ShapeData => {
  if (Frames.isFrame(shape)) return Frames.defaults(shape!.style ?? '');
  return Shapes.defaults(shape?.kind ?? 'rect');
});
