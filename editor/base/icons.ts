// The line icons that scripts put into the page; icons in HTML files are `<i data-icon="NAME"></i>`.
import arrowDown from 'lucide-static/icons/arrow-down.svg?raw';
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw';
import arrowRight from 'lucide-static/icons/arrow-right.svg?raw';
import arrowUp from 'lucide-static/icons/arrow-up.svg?raw';
import check from 'lucide-static/icons/check.svg?raw';
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw';
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw';
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw';
import chevronUp from 'lucide-static/icons/chevron-up.svg?raw';
import circleQuestionMark from 'lucide-static/icons/circle-question-mark.svg?raw';
import clapperboard from 'lucide-static/icons/clapperboard.svg?raw';
import copy from 'lucide-static/icons/copy.svg?raw';
import diamond from 'lucide-static/icons/diamond.svg?raw';
import externalLink from 'lucide-static/icons/external-link.svg?raw';
import eye from 'lucide-static/icons/eye.svg?raw';
import eyeOff from 'lucide-static/icons/eye-off.svg?raw';
import film from 'lucide-static/icons/film.svg?raw';
import folder from 'lucide-static/icons/folder.svg?raw';
import folderOpen from 'lucide-static/icons/folder-open.svg?raw';
import folderPlus from 'lucide-static/icons/folder-plus.svg?raw';
import heart from 'lucide-static/icons/heart.svg?raw';
import image from 'lucide-static/icons/image.svg?raw';
import link from 'lucide-static/icons/link.svg?raw';
import listX from 'lucide-static/icons/list-x.svg?raw';
import lock from 'lucide-static/icons/lock.svg?raw';
import lockOpen from 'lucide-static/icons/lock-open.svg?raw';
import mic from 'lucide-static/icons/mic.svg?raw';
import music from 'lucide-static/icons/music.svg?raw';
import palette from 'lucide-static/icons/palette.svg?raw';
import pause from 'lucide-static/icons/pause.svg?raw';
import pencil from 'lucide-static/icons/pencil.svg?raw';
import pin from 'lucide-static/icons/pin.svg?raw';
import pinOff from 'lucide-static/icons/pin-off.svg?raw';
import pipette from 'lucide-static/icons/pipette.svg?raw';
import play from 'lucide-static/icons/play.svg?raw';
import plus from 'lucide-static/icons/plus.svg?raw';
import refreshCw from 'lucide-static/icons/refresh-cw.svg?raw';
import rotateCcw from 'lucide-static/icons/rotate-ccw.svg?raw';
import search from 'lucide-static/icons/search.svg?raw';
import square from 'lucide-static/icons/square.svg?raw';
import stamp from 'lucide-static/icons/stamp.svg?raw';
import trash2 from 'lucide-static/icons/trash-2.svg?raw';
import triangleAlert from 'lucide-static/icons/triangle-alert.svg?raw';
import type from 'lucide-static/icons/type.svg?raw';
import upload from 'lucide-static/icons/upload.svg?raw';
import volume2 from 'lucide-static/icons/volume-2.svg?raw';
import volumeX from 'lucide-static/icons/volume-x.svg?raw';
import x from 'lucide-static/icons/x.svg?raw';
import { el } from './elements';
import { iconMarkup } from './icon-markup';

const files = {
  'arrow-down': arrowDown,
  'arrow-left': arrowLeft,
  'arrow-right': arrowRight,
  'arrow-up': arrowUp,
  check,
  'chevron-down': chevronDown,
  'chevron-left': chevronLeft,
  'chevron-right': chevronRight,
  'chevron-up': chevronUp,
  'circle-question-mark': circleQuestionMark,
  clapperboard,
  copy,
  diamond,
  'external-link': externalLink,
  eye,
  'eye-off': eyeOff,
  film,
  folder,
  'folder-open': folderOpen,
  'folder-plus': folderPlus,
  heart,
  image,
  link,
  'list-x': listX,
  lock,
  'lock-open': lockOpen,
  mic,
  music,
  palette,
  pause,
  pencil,
  pin,
  'pin-off': pinOff,
  pipette,
  play,
  plus,
  'refresh-cw': refreshCw,
  'rotate-ccw': rotateCcw,
  search,
  square,
  stamp,
  'trash-2': trash2,
  'triangle-alert': triangleAlert,
  type,
  upload,
  'volume-2': volume2,
  'volume-x': volumeX,
  x,
};

export type IconName = keyof typeof files;

const drawn = new Map<IconName, Element>();

/** A new icon element, ready to be put into a button. */
export function icon(name: IconName): Element {
  let original = drawn.get(name);
  if (!original) {
    const holder = document.createElement('template');
    holder.innerHTML = iconMarkup(files[name]);
    original = holder.content.firstElementChild!;
    drawn.set(name, original);
  }
  return original.cloneNode(true) as Element;
}

/** A button that shows only an icon. */
export function iconButton(name: IconName, title: string, run: () => void): HTMLButtonElement {
  const button = el('button', 'icon-btn');
  button.title = title;
  button.append(icon(name));
  button.addEventListener('click', run);
  return button;
}
