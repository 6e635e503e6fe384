// The line icons that scripts put into the page; icons in HTML files are `<i data-icon="NAME"></i>`.
import check from 'lucide-static/icons/check.svg?raw';
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw';
import chevronUp from 'lucide-static/icons/chevron-up.svg?raw';
import clapperboard from 'lucide-static/icons/clapperboard.svg?raw';
import eye from 'lucide-static/icons/eye.svg?raw';
import eyeOff from 'lucide-static/icons/eye-off.svg?raw';
import film from 'lucide-static/icons/film.svg?raw';
import folder from 'lucide-static/icons/folder.svg?raw';
import image from 'lucide-static/icons/image.svg?raw';
import lock from 'lucide-static/icons/lock.svg?raw';
import lockOpen from 'lucide-static/icons/lock-open.svg?raw';
import music from 'lucide-static/icons/music.svg?raw';
import palette from 'lucide-static/icons/palette.svg?raw';
import packageBox from 'lucide-static/icons/package.svg?raw';
import pencil from 'lucide-static/icons/pencil.svg?raw';
import pin from 'lucide-static/icons/pin.svg?raw';
import play from 'lucide-static/icons/play.svg?raw';
import refreshCw from 'lucide-static/icons/refresh-cw.svg?raw';
import search from 'lucide-static/icons/search.svg?raw';
import settings from 'lucide-static/icons/settings.svg?raw';
import square from 'lucide-static/icons/square.svg?raw';
import stamp from 'lucide-static/icons/stamp.svg?raw';
import star from 'lucide-static/icons/star.svg?raw';
import trash from 'lucide-static/icons/trash-2.svg?raw';
import triangleAlert from 'lucide-static/icons/triangle-alert.svg?raw';
import type from 'lucide-static/icons/type.svg?raw';
import undo2 from 'lucide-static/icons/undo-2.svg?raw';
import volume2 from 'lucide-static/icons/volume-2.svg?raw';
import volumeX from 'lucide-static/icons/volume-x.svg?raw';
import x from 'lucide-static/icons/x.svg?raw';
import { el } from './elements';
import { iconMarkup } from './icon-markup';

const files = {
  check,
  'chevron-down': chevronDown,
  'chevron-up': chevronUp,
  clapperboard,
  eye,
  'eye-off': eyeOff,
  film,
  folder,
  image,
  lock,
  'lock-open': lockOpen,
  music,
  palette,
  package: packageBox,
  pencil,
  pin,
  play,
  'refresh-cw': refreshCw,
  search,
  settings,
  square,
  stamp,
  star,
  trash,
  'triangle-alert': triangleAlert,
  type,
  'undo-2': undo2,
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
export function iconButton(name: IconName, title: string, run: () => unknown): HTMLButtonElement {
  const button = el('button', 'icon-btn');
  button.title = title;
  button.append(icon(name));
  button.addEventListener('click', run);
  return button;
}
