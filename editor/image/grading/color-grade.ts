// Colour grading of clips, and the look-up tables of the project.
import { S } from '../../model/s';
import { stages } from '../../preview/kinds';
import { buildEditor } from './curve-editor';
import { apply, isActive } from './grade';
import { addLut, forgetPixels, keepLut, lendLut, lutById, lutPool, pruneLuts, takeLut } from './lut-pool';
import { pickLutFile } from './pick-lut';

function init(): void {
  stages.grade = {
    actsOn: ({ grade }) => isActive(grade),
    change: (source, { clip, sw, sh, enough }) => apply(source, sw * enough, sh * enough, clip),
    keepsOpaque: true,
  };
  S.on('project', forgetPixels);
}

export const ColorGrade = {
  init,
  buildEditor,
  lutPool,
  lutById,
  addLut,
  lendLut,
  takeLut,
  keepLut,
  pruneLuts,
  pickLutFile,
};
