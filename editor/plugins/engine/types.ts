// The records that pass between the steps of computing a widget's layers.
import type { MapValue, WidgetLayer, WidgetParam } from '../../../common/bridge';
import type { Clip } from '../../model/types';
import type { Piece } from '../../model/clips/piece';

declare module '../../model/types' {
  /** Names a widget of a plugin; its definition stays there. */
  interface PluginWidgetData extends Piece {
    plugin: string;
    /** The plugin's version when the clip was made. */
    version: string;
    widget: string;
    /** As they were stored: `params` in `values.ts` gives them their types. Moments count from the clip's start. */
    params: Record<string, unknown>;
    /** The folder of a plugin that is still being made. */
    dev?: string;
  }
}

/** The clip of a plugin widget, as far as its layers depend on it. */
export type Instance = Pick<Clip, 'id' | 'start' | 'duration' | 'pw'>;

/** Parameters by their keys, with the types that the definition declares. */
export type Values = Record<string, unknown>;

/** A picture of the media library, as parameters hold it. */
export interface LibraryPicture {
  mediaId: string;
  /** x, y, width and height of a part, in its pixels. */
  crop?: number[];
  /** Where the feet stand, as a fraction of the part's width. */
  ax?: number;
  /** Pixels to which the heights of all parts of one sheet refer. */
  ref?: number;
}

/** An item of a list parameter: an unset moment is −1 in it. */
export interface Item extends Values {
  /** From 0. */
  index: number;
  /** From 1. */
  number: number;
  count: number;
  /** Its moments, null when unset. */
  __m: Record<string, number | null>;
}

export type LogicOutputs = Record<string, MapValue>;

/** What bindings, conditions and texts read from. All seconds count from the start of the whole widget. */
export interface Scope {
  t: number;
  /** The widget's length. */
  d: number;
  /** Its parameters. */
  P: Values;
  /** The moments of each events parameter, in order. */
  ev: Record<string, number[]>;
  /** Seconds of the recording under the widget. */
  rec: number;
  logic: LogicOutputs;
  /** Of a layer that is repeated over a list. */
  item?: Item;
}

/** What the widget's logic gets for each frame; seconds as in `Scope`. */
export interface LogicInput {
  time: number;
  timeLeft: number;
  progress: number;
  dur: number;
  recTime: number;
  /** Second of the template. */
  tt: number;
  params: Values;
  events: Scope['ev'];
  w: number;
  h: number;
}

export interface BuildOptions {
  /** Seconds of recording from the start of the whole widget to the moment of the timeline. */
  recTime?(from: number, to: number): number;
  logika?(input: LogicInput): LogicOutputs;
}

/** One clip to be drawn on the widget's own surface. */
export interface LayerEntry {
  id: string;
  /** Differs for each copy of a layer. */
  klucz: string;
  typ: WidgetLayer['clip']['type'];
  clip: Clip;
  /** Picture of the package. */
  asset?: string;
  /** Picture or film of the media library. */
  mediaId?: string;
  /** Seconds since the layer came. */
  lt: number;
  item?: Item;
}

export interface BuildResult {
  t: number;
  /** Second of the template. */
  tt: number;
  d: number;
  P: Values;
  sc: Scope;
  /** The layers, the lowest first. */
  warstwy: LayerEntry[];
}

export interface SoundMoment {
  asset: string;
  /** Seconds from the clip's start, as in `Marker`. */
  t: number;
  volume: number;
}

/** A moment that a parameter holds. */
export interface Marker {
  t: number;
  /** The parameter's key. */
  key: string;
  rodzaj: 'event' | 'moment' | 'item';
  /** Place in the parameter's list. */
  idx?: number;
  /** The field of the item that holds it. */
  pole?: string;
  /** What the item is called. */
  tytul?: string;
  param: WidgetParam;
}
