// What the diagnostics window remembers as long as the editor is open.
import type { FolderUse, HostDiagnostics } from '../../../common/bridge';
import type { ExportReport } from '../../export/report';
import type { RecordingReport } from '../../recording/capture/report';
import type { CaptureVariant, DryCapture } from '../../recording/encoder/screen-enc';

/** A value that begins with "✖" tells a fault. It may have several lines. */
export type Row = [label: string, value: string];

/** A part of the report. */
export interface DiagSection {
  /** Title and rows. */
  tytul: string;
  wiersze: Row[];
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

export interface KeyRecord {
  klawisz: string;
  /** The place on the keyboard. */
  kod: string;
  /** "Ctrl+Shift"; empty when none was held. */
  modyfikatory: string;
  /** Pressed by the user, not by a program. */
  zaufane: boolean;
  /** What had the focus. */
  aktywny: string;
  /** Whether a part of the editor took it; null until all have seen it. */
  przejety: boolean | null;
}

/** Times are milliseconds since the window was loaded. */
export const state = {
  /** Of the last export, whether it came to its end or not. */
  _eksport: null as ExportReport | null,
  /** Of the last screen recording. */
  _nagranie: null as RecordingReport | null,
  /** The last pressed key. */
  _klawisz: null as KeyRecord | null,
  /** What the host knows, empty when it could not be asked; null until it is wanted. */
  _info: null as (Partial<HostDiagnostics> & { tempInfo?: FolderUse }) | null,
  /** Null until it is wanted. */
  _koder: null as EncoderProbe | null,
  /** The report as last drawn, which is what gets copied. */
  _ostatnie: null as DiagSection[] | null,
  /** Of the latest tests of screen capture. */
  _proby: null as Partial<Record<CaptureVariant, Partial<DryCapture>>> | null,
  /** Tasks that held the window up, the newest last. */
  _dlugie: [] as { ms: number; start: number }[],
  /** Dialogs that were opened, the newest last. */
  _okna: [] as { id: string; start: number }[],
};
