// What the lists of the panel offer: the plugin's choices, what the user has made himself, and pictures.
import type { ChoiceOption, OptionsFrom } from '../../../common/bridge';
import { isPicture } from '../../../common/plugins/entries';
import { own } from '../../../common/records';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { onRefresh } from '../../panels/kit/refresh';
import { _select, type Option, optionElement } from '../../panels/kit/simple';
import { Plugins } from '../plugins';
import type { Subject } from './subject';

const LONGEST = 60;

const textOf = (item: unknown, key: string): string => String(own(item, key) ?? '').trim();

/** Those of a choice. The items of a list that it names come after the plugin's own, with a star. */
export function _opcje(
  { clip, plugin }: Subject,
  { options = [], optionsFrom }: { options?: ChoiceOption[]; optionsFrom?: OptionsFrom },
): Option[] {
  const offered = new Map(options.map(([value, label]) => [value, Plugins.t(plugin, label, value)]));
  const list = optionsFrom && own(clip.pw?.params, optionsFrom.param);
  for (const item of Array.isArray(list) ? list : []) {
    const value = textOf(item, optionsFrom!.value);
    if (!value || value.length > LONGEST || offered.has(value)) continue;
    offered.set(value, `★ ${textOf(item, optionsFrom!.label) || value}`);
  }
  return [...offered];
}

/** The list of a choice. It goes on offering what the user has made when he makes more. */
export function choiceList(
  parent: HTMLElement,
  subject: Subject,
  described: { options?: ChoiceOption[]; optionsFrom?: OptionsFrom },
  label: string,
  get: () => unknown,
  set: (value: string) => void,
): void {
  const list = _select(parent, label, _opcje(subject, described), get, set);
  if (!described.optionsFrom) return;
  onRefresh(list, () => {
    list.replaceChildren(..._opcje(subject, described).map(optionElement));
    list.value = String(get());
  });
}

/** A picture as the value of an option: "a:" and its path in the package, or "m:" and its id in the library. */
export function pictureKey(value: unknown): string {
  if (typeof value === 'string') return value && `a:${value}`;
  const id = own(value, 'mediaId');
  return typeof id === 'string' ? `m:${id}` : '';
}

/** What is stored for such an option. */
export const pictureOf = (key: string): string | { mediaId: string } =>
  key.startsWith('m:') ? { mediaId: key.slice(2) } : key.slice(2);

export const libraryPictures = (): MediaItem[] =>
  S.media.filter(({ type, missing }) => type === 'image' && !missing);

const PACKAGE = 'assets/';

export function _opcjeObrazow({ plugin }: Subject): Option[] {
  const own = Object.keys(plugin.sciezki).filter((path) => path.startsWith(PACKAGE) && isPicture(path));
  return [
    ...own.map((path): Option => [pictureKey(path), `🧩 ${path.slice(PACKAGE.length)}`]),
    ...libraryPictures().map(({ id, name }): Option => [`m:${id}`, `📁 ${name}`]),
  ];
}

/** No picture. */
export const NONE: Option = ['', '—'];
