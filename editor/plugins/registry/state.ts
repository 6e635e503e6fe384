// What the program knows of plugins.
import type { PluginDescriptor } from '../../../common/bridge';
import type { PluginLogic } from '../sandbox/load';

export interface Plugin extends Omit<PluginDescriptor, 'zrodlo'> {
  /** "test" is tried out by whoever makes it; the host knows nothing of it. */
  zrodlo: PluginDescriptor['zrodlo'] | 'test';
}

/** What drawing needs of a plugin. */
export interface Loaded {
  /** By their paths in the package, like all here. */
  images: Map<string, HTMLImageElement>;
  fonts: Map<string, FontFace>;
  logic: PluginLogic;
}

export const state = {
  /** In the host's order: installed ones first. Those that can't be used are among them. */
  list: [] as Plugin[],
  _byKey: new Map<string, Plugin>(),
  /** What drawing needs of each usable plugin, by its key. */
  _loaded: new Map<string, Loaded>(),
  /** The user makes plugins. */
  devMode: false,
  /** Grows whenever plugins may draw something else. */
  rev: 0,
  /** The last reload that has begun, without and with the plugins that are late. */
  _listed: Promise.resolve(),
  _gotowe: Promise.resolve(),
  /** Called after each reload. */
  onReload: [] as (() => void)[],
  /** How many reloads have begun, and which of them was the last to end. */
  _begun: 0,
  _ended: 0,
};

/** Whole, and switched on. */
export const isUsable = ({ ok, wlaczony }: Plugin): boolean => ok && wlaczony;

export const get = (key: string): Plugin | null => state._byKey.get(key) ?? null;

export const image = (key: string, path: string): HTMLImageElement | null =>
  state._loaded.get(key)?.images.get(path) ?? null;

/** Under which a font of the package can be drawn. */
export const fontFamily = (key: string, path: string): string | null =>
  state._loaded.get(key)?.fonts.get(path)?.family ?? null;

export const logic = ({ klucz }: Plugin, path: string) => state._loaded.get(klucz)?.logic.get(path) ?? null;
