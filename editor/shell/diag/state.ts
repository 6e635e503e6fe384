// What the diagnostics window remembers as long as the editor is open.
import type { CaptureVariant, DryCapture } from '../../recording/screen-enc';

/** A part of the report: its title, and rows of a label and a value. A value that begins with "✖" tells a fault. */
export interface DiagSection {
  tytul: string;
  wiersze: [label: string, value: string][];
}

/** What the hardware encodes. */
export interface EncoderProbe {
  /** The window has no video encoder at all. */
  brak: boolean;
  /** By format and film size; `codec` is the first accepted one, null when the hardware takes none. */
  rozdz: { format: 'H.264' | 'AV1'; w: number; h: number; codec: string | null }[];
  /** The row about the next screen recording. */
  nagrywanie?: string;
}

export const state = {
  /** Null until it is wanted. */
  _koder: null as EncoderProbe | null,
  /** Of the latest tests of screen capture. */
  _proby: null as Partial<Record<CaptureVariant, Partial<DryCapture>>> | null,
};
