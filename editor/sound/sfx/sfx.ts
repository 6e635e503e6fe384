// The built-in sound effects: each is rendered from a recipe when it is needed, so that none comes as a file.
import { _writeAndImport, restore } from './library-item';
import { byId, CATS, LIST } from './list';
import { render } from './render';
import { state } from './state';

export type { SfxDef } from './list';

export const SFX = Object.assign(state, { CATS, LIST, byId, render, restore, _writeAndImport });
