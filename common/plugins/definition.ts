// A plugin's widget definition in its normalised form, the only one that leaves the host.

export type PluginLang = 'pl' | 'en' | 'es';

/** A text in one to three languages; never empty. */
export type LocalText = Partial<Record<PluginLang, string>>;

export type MapValue = number | string | boolean;

export type WidgetCurve =
  | 'linear'
  | 'smooth'
  | 'ease-in'
  | 'ease-out'
  | 'ease-in-out'
  | 'back'
  | 'elastic'
  | 'bounce'
  | 'step';

export interface OptionsFrom {
  /** A list parameter whose items add options. */
  param: string;
  value: string;
  label: string;
}

export type ChoiceOption = [value: string, label: LocalText];

export interface ListField {
  key: string;
  type: 'text' | 'number' | 'color' | 'bool' | 'choice' | 'moment' | 'image';
  label: LocalText;
  options?: ChoiceOption[];
  default?: unknown;
  optionsFrom?: OptionsFrom;
}

export type ListItem = Record<string, unknown>;

/** Marks a list whose items are the frames of an animated character; the texts are keys of its fields. */
export interface WidgetFrames {
  state: string;
  image: string;
  count?: string;
  dx?: string;
  dy?: string;
  rot?: string;
  scale?: string;
  flip?: string;
  /** Key of a parameter, like `crisp`. */
  height?: string;
  crisp?: string;
  /** Name of an animation found in an imported sheet, to the state it means. */
  guess?: Record<string, string>;
  assets?: string;
  custom?: { param: string; name: string; fps?: string; loop?: string };
  speed?: { param: string; state: string; fps?: string; loop?: string; frames?: string };
  builtin?: Record<string, { fps: number; loop: boolean; items: ListItem[] }>;
  /** By picture: where the feet stand, as a fraction of its width. */
  anchors?: Record<string, number>;
}

interface ParamCommon {
  key: string;
  label: LocalText;
  hint?: LocalText | null;
  /** Has no field of its own in the panel. */
  hidden?: true;
  group?: string | LocalText;
}

interface NumberLimits {
  min?: number;
  max?: number;
  step?: number;
  default: number;
  unit?: string;
}

export type WidgetParam = ParamCommon &
  (
    | { type: 'text'; default: string; multiline: boolean; maxLength?: number }
    | ({ type: 'number'; lineOn?: string; lineSeg?: { x: string; w: string } } & NumberLimits)
    | ({ type: 'duration' } & NumberLimits)
    | { type: 'color'; default: string }
    | { type: 'bool'; default: boolean }
    | { type: 'choice'; options: ChoiceOption[]; default: string; optionsFrom?: OptionsFrom }
    | { type: 'image'; default: string; cutout?: true; set?: string; match?: string[] }
    | { type: 'font'; default: string }
    | { type: 'moment'; default: number | null }
    | { type: 'media'; accept: 'video' | 'image' | 'any'; default: null }
    | { type: 'link'; accept: string[]; default: null }
    | { type: 'events'; default: []; max?: number }
    | {
        type: 'list';
        fields: ListField[];
        max: number;
        add?: { label?: LocalText; main?: true };
        frames?: WidgetFrames;
        default: ListItem[];
      }
  );

export interface WidgetBehaviour {
  type: 'blink' | 'bounce' | 'pulse' | 'shake' | 'spin' | 'float' | 'throw' | 'sprite' | 'particles';
  frames?: string[];
  color?: string | string[];
  colors?: string | string[];
  [setting: string]: number | boolean | string | string[] | undefined;
}

export interface WidgetLayer {
  id: string;
  name: string;
  /** Part of a clip record as the author wrote it; only `type` has been checked. */
  clip: { type: 'text' | 'shape' | 'image' | 'video' | 'logic'; [field: string]: unknown };
  asset?: string;
  slot?: string;
  /** One copy for each item of the list parameter, shifted by `dx` and `dy` pixels. */
  repeat?: { param: string; dx: number; dy: number; cols: number };
  behaviors?: WidgetBehaviour[];
  hidden?: true;
}

export interface ValueMap {
  in?: number[];
  /** As many as `in`, or one. */
  out?: MapValue[];
  curve?: WidgetCurve;
  format?: string;
  clamp?: boolean;
}

export interface WidgetBinding {
  layer: string;
  to: string;
  from: string;
  /** Only when `from` is "const". */
  value?: MapValue;
  map?: ValueMap;
}

export interface WidgetState {
  layer: string;
  when: { from: string; op: '>' | '>=' | '<' | '<=' | '==' | '!='; value: MapValue };
  set: Record<string, MapValue>;
  dur: number;
  ease: WidgetCurve;
}

export interface WidgetSound {
  asset: string;
  /** "start", "end", seconds of the template, "event:<parameter>" or "item:<list>.<field>". */
  at: string | number;
  volume: number;
}

export interface WidgetDefinition {
  id: string;
  name: LocalText;
  description: LocalText | null;
  icon: string;
  group: string | null;
  /** Width and height of the widget's own surface in pixels. */
  canvas: [number, number];
  /** Seconds. */
  time: { dur: number; in: number; out: number; mode: 'stretch' | 'loop' | 'hold' };
  place: 'tl' | 'tc' | 'tr' | 'cl' | 'c' | 'cr' | 'bl' | 'bc' | 'br' | 'keep';
  fitDuration: 'fixed' | 'video';
  params: WidgetParam[];
  layers: WidgetLayer[];
  logic?: string;
  bindings: WidgetBinding[];
  states: WidgetState[];
  sounds: WidgetSound[];
}
