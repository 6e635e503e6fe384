// The shared helpers of the editor window.
import { copyText } from './clipboard';
import { colorHex, mixColor, opaqueHex, parseColor, rgba } from './values/colours';
import { debounce } from './debounce';
import { deepClone } from './values/deep-clone';
import { el, esc } from './window/elements';
import { frameIndex, uid } from './values/numbers';
import { dirName, fileName, separatorOf, toFileURL } from './values/paths';
import { progress } from './window/progress';
import { ask, confirm } from './window/dialogs/questions';
import { seekTo } from './players/seek';
import { durShort, fmtTime, parseTime, timecode } from './values/time-texts';
import { toast } from './window/toast';

export const U = {
  uid,
  frameIndex,
  parseColor,
  colorHex,
  rgba,
  mixColor,
  opaqueHex,
  timecode,
  durShort,
  fmtTime,
  parseTime,
  fileName,
  separatorOf,
  dirName,
  toFileURL,
  el,
  esc,
  confirm,
  ask,
  copyText,
  toast,
  deepClone,
  debounce,
  seekTo,
  progress,
};
