// Records the screen into a clip.
import { bitrate, prefs } from './options';
import { initPicker } from './picker';
import { end, toggle } from './start';
import { state } from './state';

export const ScreenRec = Object.assign(state, { init: initPicker, toggle, end, prefs, bitrate });
