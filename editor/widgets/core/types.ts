// What a widget consists of: a text clip with settings, drawn by the kind that they name.
import type { Clip, TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import type { PaintOptions } from '../../text/painting/paint';

export type { PaintOptions };

export type WidgetSettings = NonNullable<TextData['widget']>;
export type WidgetText = TextData & { widget: WidgetSettings };
export type WidgetClip = Clip & { text: WidgetText };

/** Project pixels, before the clip's scale. */
export interface Size {
  w: number;
  h: number;
}

/** A moment of its own that a widget marks on the timeline; `t` counts from the clip's start. */
export interface EventMarker {
  t: number;
  title: string;
  /** A point of a reading area: it has a colour of its own, and its title says everything. */
  isArea?: boolean;
}

/** A look that the user gave a widget: its letters and the settings of its kind, without what belongs to one clip. */
export interface CustomLook {
  id: string;
  kind: string;
  style: Partial<TextData>;
  widget: Record<string, unknown>;
}

export type WidgetGroup = 'time' | 'numbers' | 'channel' | 'vehicle' | 'point' | 'objects' | 'charts';

/** Where a new widget stands: top, bottom or centre, then left, right or centre. */
type Corner = 'tl' | 'tr' | 'bl' | 'br' | 'tc' | 'bc' | 'c';

/** Everything that the program knows of a kind. Its name and description are texts under `widget.` and its id. */
export interface WidgetKind {
  group: WidgetGroup;
  ico: string;
  /** Plain data, a new record each time. */
  defaults(): Record<string, unknown>;
  /** The look that new texts of the kind have, where it differs from a plain title. */
  text?: Partial<TextData>;
  /** Around the origin. Without `options.tl` the kind draws a still sample of itself. */
  paint(g: Ctx, t: WidgetText, options: PaintOptions): void;
  /** Shows what lies below it, and must find it on the surface. It sees to it by itself that it fades as a whole. */
  seesBelow?: boolean;
  /** Settings of the clip's own that the still sample shows, where a new widget has none yet. */
  sample?(): Record<string, unknown>;
  /** With some room around what is drawn. */
  box(t: WidgetText): Size;
  /** Its own sections of the properties panel. */
  props(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void;
  /** Draws a figure rather than lines of letters. */
  graphic?(t: WidgetText): boolean;
  /** Draws no letters at all. */
  noText?: boolean;
  /** "tr" when missing. */
  place?: Corner;
  /** Makes a bar longer or shorter, and its letters stay; false for what can only be scaled. */
  lengthen?(clip: WidgetClip, factor: number): boolean;
  /** Seconds of a new widget; when missing it lasts as long as the film under it. */
  dur?: number | ((w: WidgetSettings) => number);
  /** Settings that belong to one clip and not to its look. */
  perClip?: string[];
  /** Settings that name a spot of the frame, in halves of it from its middle. */
  spot?: [x: string, y: string];
  /** Settings that hold lists of items with a moment `t`. */
  timeLists?: string[];
  markers?(clip: WidgetClip): EventMarker[];
  /** Takes out what is marked at that moment; false when nothing is. */
  removeAt?(clip: WidgetClip, t: number): boolean;
  /** Fills a new clip, within the edit that inserts it. */
  onAdd?(clip: WidgetClip): void;
  /** Fits its own data to a look that it was given, within that edit. */
  onLook?(clip: WidgetClip): void;
  /** Begins what the user has to do first, once the new clip lies over a film. */
  afterAdd?(clip: WidgetClip): void;
  /** The library's pictures that it shows. */
  mediaIds?(w: WidgetSettings): string[];
  /** Answers how many places changed. */
  replaceMedia?(w: WidgetSettings, oldId: string, newId: string): number;
}
