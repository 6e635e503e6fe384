// The built-in sound effects: each is rendered from a recipe when it is needed, so that none comes as a file.
import { itemOf, renewFile, renewFiles, restore } from './library-item';
import { byId, CATS, LIST } from './list';
import { _place, placeAt } from './place';
import { render } from './render';
import { state } from './state';

export type { SfxDef } from './list';
export type { Spot } from './place';

export const SFX = Object.assign(state, {
  CATS,
  LIST,
  byId,
  render,
  itemOf,
  renewFile,
  renewFiles,
  restore,
  _place,
  placeAt,
});
