// The frames of animated characters: their states, their tempo, and the window that edits them.
import { state } from './state';
import { handleKey, otwarte, wire } from './window/window';

export const PWFrames = Object.assign(state, { wire, otwarte, handleKey });
