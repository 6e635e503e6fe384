// The picker's popup: a child of the body, made when it's first needed.
import { I18N } from '../../i18n/i18n';
import markup from './colour-picker.html?raw';

let box: HTMLElement | undefined;

export function popup(): HTMLElement {
  if (box) return box;
  const holder = document.createElement('template');
  holder.innerHTML = markup;
  I18N.apply(holder.content);
  box = holder.content.firstElementChild as HTMLElement;
  document.body.append(box);
  return box;
}

export const isBuilt = (): boolean => box !== undefined;

/** A part of it by its class. */
export const part = <T extends HTMLElement>(name: string): T => popup().querySelector<T>(`.cp-${name}`)!;
