// What a clip's effects are called, and the filters, blend modes and chance that the compositor draws them with.
import { blendById, blendOp, blends } from './blends';
import { buildFilter } from './filter-text';
import { intensityOf } from './intensity';
import { addNamedFilters } from './named-filters';
import { motion, motionById, overlayById, overlays, presetById, presets } from './presets';

export const Effects = {
  init: addNamedFilters,
  presets,
  motion,
  overlays,
  blends,
  presetById,
  motionById,
  overlayById,
  blendById,
  buildFilter,
  intensityOf,
  blendOp,
};
