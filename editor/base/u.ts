// The shared helpers of the editor window.
import { copyText } from './clipboard';
import { colorHex, mixColor, opaqueHex, parseColor, rgba } from './colours';
import { debounce } from './debounce';
import { deepClone } from './deep-clone';
import { el, esc } from './elements';
import { clamp, frameIndex, uid } from './numbers';
import { dirName, fileName, separatorOf, toFileURL } from './paths';
import { progress } from './progress';
import { ask, confirm } from './questions';
import { seekTo } from './seek';
import { durShort, fmtTime, parseTime, timecode } from './time-texts';
import { toast } from './toast';

export const U = {
  uid,
  clamp,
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
