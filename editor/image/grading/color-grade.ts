// Colour grading of clips, and the look-up tables of the project.
import { S } from '../../model/s';
import { stages } from '../../preview/kinds';
import { parseCube } from './cube-file';
import { buildEditor } from './curve-editor';
import { buildLUT, defaultCurve, defaultCurves, evalCurve, identityCurves } from './curves';
import { apply, isActive } from './grade';
import {
  _fromBase64,
  _toBase64,
  addLut,
  forgetPixels,
  keepLut,
  lendLut,
  LUT_MAX_SIZE,
  lutById,
  lutPixels,
  lutPool,
  pruneLuts,
  usedLutIds,
} from './lut-pool';
import { pickLutFile } from './pick-lut';

function init(): void {
  stages.grade = (source, { clip, sw, sh, enough }) =>
    isActive(clip.grade) ? apply(source, sw * enough, sh * enough, clip) : null;
  S.on('project', forgetPixels);
}

export const ColorGrade = {
  init,
  isActive,
  apply,

  evalCurve,
  buildLUT,
  defaultCurve,
  defaultCurves,
  identityCurves,
  buildEditor,

  LUT_MAX_SIZE,
  lutPool,
  lutById,
  addLut,
  lendLut,
  keepLut,
  usedLutIds,
  pruneLuts,
  parseCube,
  lutPixels,
  _toBase64,
  _fromBase64,
  pickLutFile,
};
