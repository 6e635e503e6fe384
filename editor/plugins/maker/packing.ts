// Gives files of the library their names in the plugin.
import type { WidgetToSave } from '../../../common/bridge';
import { ext } from '../../../common/plugins/entries';
import { withoutEnding } from '../../base/values/paths';
import { freeName, _slug } from './names';
import { state, targetPlugin } from './state';

export interface Packer {
  /** Answers the name of a file that comes into the plugin. */
  add(src: string, folder: 'img' | 'snd', name: string, fallback: string): string;
  assets(): WidgetToSave['assets'];
}

/** Each file has always the same name, and none that another file of the plugin has. */
export function packer(): Packer {
  const { copied } = state._ed!;
  // On many disks "Logo.png" is "logo.png".
  const packed = Object.keys(targetPlugin()?.sciezki ?? {}).map((path) => path.toLowerCase());
  const known = new Set([...packed, ...copied.values()]);
  const assets = new Map<string, string>();
  return {
    add(src, folder, name, fallback) {
      const pathOf = (free: string): string => `assets/${folder}/${free}${ext(src)}`;
      const own = _slug(withoutEnding(name), fallback);
      const as = copied.get(src) ?? pathOf(freeName(own, (taken) => known.has(pathOf(taken))));
      copied.set(src, as);
      known.add(as);
      assets.set(src, as);
      return as;
    },
    assets: () => [...assets].map(([src, as]) => ({ src, as })),
  };
}
