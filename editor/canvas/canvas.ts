// Edits on the picture: clips are selected, moved, scaled and turned where they are seen.
import { copyFrame } from './copy-frame';
import { exitModes } from './picking/mode';
import { initGizmo } from './pointer';
import { state } from './state';
import { typeInto } from './typing/typing';

export const Canvas = Object.assign(state, { initGizmo, exitModes, typeInto, copyFrame });
