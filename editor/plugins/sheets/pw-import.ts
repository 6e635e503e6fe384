// Turns sprite sheets and heaps of pictures into the frames of animations.
import { overlay } from '../frames/overlay';
import { state } from './import/state';
import { handleKey, mayClose, otwarte, otworz, zamknij } from './import/window';

/** The frame editor opens it, and gives it keys. */
const init = (): void => void Object.assign(overlay, { otworz, zamknij, mayClose, otwarte, handleKey });

export const PWImport = Object.assign(state, { init });
