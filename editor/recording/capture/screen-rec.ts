// Records the screen into a clip.
import { bitrate, DEFAULTS, HINTS, prefs, QUALITY, savePrefs, screenSize } from './options';
import { _pickSource, initPicker } from './picker';
import { _suggestProjectRes } from './project-size';
import { end, start, stop, toggle } from './start';
import { state } from './state';

export const ScreenRec = Object.assign(state, {
  init: initPicker,
  toggle,
  start,
  stop,
  end,

  QUALITY,
  HINTS,
  DEFAULTS,
  prefs,
  savePrefs,
  screenSize,
  bitrate,
  _pickSource,
  _suggestProjectRes,
});
