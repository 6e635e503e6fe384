// Reads the number that a filmed display shows: one to five digits with at most one decimal point.
import { classify, CMIN, _dist, DMAX, LEARN_BONUS } from './classify';
import { components } from './components';
import { _blur, _cuts, _features, _glyph, _mergeClose, _rows, GH, GW } from './glyphs';
import { _evalHyp } from './hypothesis';
import { binarize, binarizeLocal, gray, otsu } from './ink';
import { learn, teach } from './learn';
import { limitLearned, pack, unpack } from './packed';
import { read, readMask } from './read';
import { segment } from './segment';
import { sevenSeg } from './seven-segment';
import { _fromMask, fontTemplates, segTemplates, templates } from './templates';

/** Pixels' height of the pictures for which all this is tuned. */
const H = 80;

export const DigitOCR = {
  GW,
  GH,
  H,
  DMAX,
  CMIN,
  LEARN_BONUS,
  gray,
  otsu,
  binarize,
  binarizeLocal,
  components,
  segment,
  _rows,
  _glyph,
  _cuts,
  _features,
  _blur,
  _mergeClose,
  read,
  readMask,
  _evalHyp,
  classify,
  _dist,
  learn,
  teach,
  limitLearned,
  pack,
  unpack,
  sevenSeg,
  _fromMask,
  segTemplates,
  fontTemplates,
  templates,
};
