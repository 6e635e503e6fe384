// Recipes: lists of operations that one click runs on every selected clip.
import { wire } from './dialog';
import { state } from './state';

export const Recipes = Object.assign(state, { wire });
