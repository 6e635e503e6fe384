// What the widget editor remembers of the widget that is being made.
import type { WidgetBehaviour, WidgetDefinition, WidgetLayer, WidgetSound } from '../../../common/bridge';
import { turns } from '../../../common/turns';
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip, Project } from '../../model/types';
import { type Plugin, Plugins } from '../plugins';

/** What a layer is beside its clip. */
export interface LayerMarker {
  name: string;
  /** The parameter whose picture or film it shows. */
  slot: string | null;
  repeat: WidgetLayer['repeat'] | null;
  behaviors: WidgetBehaviour[];
  hidden: boolean;
}

export interface MadeSound extends WidgetSound {
  /** A file of the library that isn't in the plugin yet, and what it is called there. */
  _src?: string;
  _name?: string;
}

/** Its layers are clips on the timeline. */
export interface MadeWidget extends Omit<WidgetDefinition, 'layers' | 'sounds'> {
  sounds: MadeSound[];
}

export interface Target {
  /** Of a plugin that the user makes. */
  folder: string;
  widgetId: string;
}

export interface EditRecord {
  def: MadeWidget;
  /** Where it's saved; null before the first time. */
  target: Target | null;
  /** The film's clips that it was made from, by their layers, and the second from which its own time counts; else null. */
  wymiana: { ids: Map<string, string>; t0: number } | null;
  /** What the user has chosen for parameters that can't have a default: films, pictures, frames. */
  slotMedia: Record<string, unknown>;
  /** By the ids of their clips, so that an undo of a clip leaves them as they are. */
  layers: Map<string, LayerMarker>;
  /** Names in the plugin that files of the library have been given, by their paths. */
  copied: Map<string, string>;
  /** How many changes aren't saved. */
  zmiany: number;
  /** It was saved since it was opened. */
  zapisano: boolean;
}

/** Saving, testing and closing wait for each other. */
export const inTurn = turns(1);

export const state = {
  /** The user's film is set aside. */
  active: false,
  /** The widget is shown as its users will see it. */
  testMode: false,
  _ed: null as EditRecord | null,
  /** Set by the shell: true when the open project can't be set aside now, which the user has been told. */
  isBusy: (): boolean => false,
  /** Set by the shell: what isn't saved of the film is safe when this resolves. */
  keepFilm: async (): Promise<unknown> => undefined,
};

/** Also while the widget is tested. */
export const editProject = (): Project => (state.testMode ? S._aside.at(-1)!.project : S.project);

export function markerOf({ id }: Clip): LayerMarker {
  const { layers } = state._ed!;
  let marker = layers.get(id);
  if (!marker) {
    marker = { name: '', slot: null, repeat: null, behaviors: [], hidden: false };
    layers.set(id, marker);
  }
  return marker;
}

export const madePlugins = (): Plugin[] => Plugins.list.filter(({ zrodlo }) => zrodlo === 'dev');

/** The plugin that the widget belongs to. */
export const targetPlugin = (): Plugin | null => {
  const target = state._ed?.target;
  return (target && madePlugins().find(({ folder }) => folder === target.folder)) ?? null;
};

/** Whether the widget editor holds a widget of this plugin, or exactly this one. */
export function isEdited({ folder }: Plugin, widgetId?: string): boolean {
  const target = state.active ? state._ed?.target : null;
  return target?.folder === folder && (widgetId === undefined || target?.widgetId === widgetId);
}

export function changed(): void {
  state._ed!.zmiany++;
  redraw('maker');
}
