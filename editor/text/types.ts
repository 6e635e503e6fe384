// The record of a text clip, its words and their whole look, and what presets and own styles are made of.
import type { TextKey } from '../i18n/i18n';
import type { Piece } from '../model/clips/piece';
import type { ClipAnimation, TextData } from '../model/types';

/** How the letters come in: an entrance, or a motion through the whole clip. */
export interface Reveal {
  type: string;
  /** Seconds. */
  duration?: number;
  /** Plays the entrance backwards over the end of the clip as well. */
  out?: boolean;
}

export interface Light {
  type: string;
  /** Empty: the shadow's colour. */
  color: string;
  /** Seconds of one cycle. */
  period: number;
}

// Colours are "#rrggbb" or "#rrggbbaa"; empty means none. "Share" means a fraction of `size`, "px" project pixels.
declare module '../model/types' {
  interface TextData extends Piece {
    content: string;
    font: string;
    /** px */
    size: number;
    color: string;
    stroke: string;
    /** px */
    strokeW: number;
    bold: boolean;
    italic: boolean;
    bg: string;
    align: string;
    /** Fractions of half the frame's width and height, from its centre. */
    x: number;
    y: number;
    shadow: boolean;
    shadowColor: string;
    /** Shares. */
    shadowBlur: number;
    shadowY: number;
    /** px */
    letterSpacing: number;
    /** Multiple of `size`. */
    lineHeight: number;
    uppercase: boolean;
    /** The last and the middle colour of the face's gradient. */
    gradient: string;
    gradMid: string;
    /** Degrees. */
    skew: number;
    /** The outer outline; its width counts from the edge of the first, in px. */
    stroke2: string;
    stroke2W: number;
    /** Share. */
    extrude: number;
    extrudeColor: string;
    /** Degrees on the screen: 0 right, 90 down. */
    extrudeAngle: number;
    bgShape: string;
    /** Share; null means 14 px. */
    bgPad: number | null;
    reveal: Reveal;
    light: Light;
    /** The preset from which the text was made. */
    _preset?: string;

    /** The settings of a widget, which then draws the clip. */
    widget?: { kind: string; [setting: string]: unknown };
    /** Which edge of the longest line stands at the clip's position; absent: its middle. */
    anchor?: string;
    /** The user's own style that was applied last. */
    _styleId?: string;
    /** How much the farthest layer of the extrusion is darkened, 0 to 1. */
    extrudeShade?: number;
    /** Digits stand in cells of equal width; only on copies that are painted, never stored. */
    _tabular?: boolean;
  }
}

/** A ready-made look. What it leaves out has the record's defaults. */
export interface TextPreset extends Partial<Omit<TextData, 'light' | 'reveal' | 'content'>> {
  id: string;
  /** The words: a key of the texts, or the words themselves where there is none. */
  textKey?: TextKey;
  text?: string;
  reveal?: Reveal;
  light?: Partial<Light>;
  /** Animations that the clip gets. */
  animIn?: Partial<ClipAnimation>;
  animOut?: Partial<ClipAnimation>;

  /** Where it stands in lists: only ready-made presets have a name and a group. */
  nameKey?: TextKey;
  group?: string;
  /** Makes it a pair, a title and its subtitle, without a look of its own. */
  parts?: [title: TextPart, subtitle: TextPart];
}

export type TextPart = Omit<TextPreset, 'id'>;

/** A look that the user made, remembered by the program. */
export interface CustomTextStyle {
  id: string;
  /** The preset that it began from. */
  base: string | null;
  style: Partial<TextData>;
}
