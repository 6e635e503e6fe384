// Recipes: lists of operations that one click runs on every selected clip.
import { open, wire } from './dialog';
import { opById, opName } from './operations';
import { cancel, run, targets } from './run';
import { state } from './state';
import { takeFile } from './store';

export const Recipes = Object.assign(state, { wire, open, run, cancel, targets, opById, opName, takeFile });
