// Makes clips follow an object that moves in the film.
import { cancel } from './run';
import { startPick } from './start';
import { state } from './state';

export const Tracker = Object.assign(state, { startPick, cancel });
