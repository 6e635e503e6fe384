// Records of the bridge for plugin packages, and the group of operations on them.
import type { LocalText, PluginLang, WidgetDefinition } from './definition';

export interface PluginManifest {
  format: number;
  /** A reversed domain name. */
  id: string;
  name: LocalText;
  description: LocalText | null;
  version: string;
  apiVersion: number;
  minApp: string | null;
  author: string;
  license: string;
  website: string | null;
  widgets: string[];
  logic: boolean;
  /** False forbids copies inside projects. */
  embeddable: boolean;
  gallery: string | null;
}

export type PluginSignature =
  | { stan: 'ok'; signer: string }
  | { stan: 'brak' }
  | { stan: 'zly'; powod?: string };

/** One plugin folder: installed, made in creator mode ("dev") or carried by the open project. */
export interface PluginDescriptor {
  /** The only name by which the page speaks of a plugin's files. */
  klucz: string;
  /** Where it comes from. */
  zrodlo: 'installed' | 'dev' | 'embedded';
  /** Only of creator mode. */
  folder: string | null;
  ok: boolean;
  bledy: string[];
  ostrzezenia: string[];
  /** Empty when the folder has no readable one. */
  manifest: Partial<PluginManifest>;
  widgets: Record<string, WidgetDefinition>;
  /** Translations of its texts. */
  tlumaczenia: Partial<Record<PluginLang, Record<string, string>>>;
  /** Scripts by their path in the package. */
  logika: Record<string, string>;
  /** A creator-mode plugin without a widget yet. */
  pusty: boolean;
  /** Package path to absolute path. */
  sciezki: Record<string, string>;
  /** Who signed it. */
  podpis: PluginSignature;
  wlaczony: boolean;
}

export interface PluginList {
  pluginy: PluginDescriptor[];
  /** Creator mode is on. */
  dev: boolean;
}

export interface PluginReport {
  /** Installs exactly what was inspected, once. */
  token: string;
  ok: boolean;
  bledy: string[];
  ostrzezenia: string[];
  manifest: Partial<PluginManifest>;
  /** Who signed it. */
  podpis: PluginSignature;
  widgets: { id: string; name: LocalText; icon: string }[];
  /** Translations of its texts. */
  tlumaczenia: PluginDescriptor['tlumaczenia'];
  /** Bytes, and how many files. */
  rozmiar: number;
  plikow: number;
  /** The version that is installed now. */
  obecnaWersja: string | null;
  /** Older than the installed one. */
  starsza: boolean;
}

export type PluginInspection = PluginReport | { ok: false; bledy: string[]; token?: undefined };

export type Refused = { ok: false; blad: string };
export type RefusedWithReasons = { ok: false; bledy: string[] };

export interface NewPlugin {
  name: string;
  author: string;
  names?: LocalText;
  id?: string;
}

export interface WidgetToSave {
  folder: string;
  widget: WidgetDefinition;
  /** Files of the library (`src`) to be copied to package paths (`as`). */
  assets: { src: string; as: string }[];
}

export interface ManifestFields {
  /** Left out when the user didn't change it, so that translated names stay. */
  name?: string;
  author?: string;
  version?: string;
  description?: string;
  license?: string;
  embeddable?: boolean;
  /** The language of `name`. */
  lang: PluginLang;
}

export interface PluginApi {
  list(projectPath: string | null): Promise<PluginList>;
  /** Asks for a package file; null when cancelled. */
  pick(): Promise<string | null>;
  inspect(path: string): Promise<PluginInspection>;
  install(token: string): Promise<{ ok: true; id: string; version: string } | Refused>;
  cancelInstall(token: string): Promise<true>;
  remove(id: string): Promise<boolean>;
  setEnabled(o: { id: string; on: boolean }): Promise<boolean>;
  setCreatorMode(on: boolean): Promise<true>;
  /** Makes an empty creator-mode plugin. */
  create(o: NewPlugin): Promise<{ ok: true; folder: string; id: string } | Refused>;
  saveWidget(o: WidgetToSave): Promise<{ ok: true } | RefusedWithReasons>;
  /** `kosz` is false when there was no bin and the file is gone. */
  deleteWidget(o: { folder: string; id: string }): Promise<{ ok: true; kosz: boolean } | Refused>;
  /** Moves a creator-mode plugin's folder to the bin. */
  removeCreated(folder: string): Promise<{ ok: true } | Refused>;
  createLogic(o: { folder: string; file: string }): Promise<{ ok: boolean }>;
  setManifest(o: {
    folder: string;
    dane: ManifestFields;
  }): Promise<{ ok: true } | { ok: false; bledy?: string[] }>;
  /** Asks where to write the package. */
  pack(
    folder: string,
  ): Promise<{ ok: true; plik: string } | RefusedWithReasons | { ok: false; anulowano: true }>;
  /** "installed", "dev" or a plugin's key. */
  openFolder(which: string): Promise<boolean>;
  embed(o: {
    projectPath: string;
    lista: { klucz: string }[];
  }): Promise<{ ok: true; osadzone: string[] } | { ok: false }>;
  /** Copies a plugin's sound beside the project; null when it is refused. */
  soundFile(o: { klucz: string; rel: string; projectPath: string | null }): Promise<string | null>;
}
