// Takes what exports and screen recordings tell of themselves.
import type { ExportReport } from '../../export/report';
import type { RecordingReport } from '../../recording/capture/report';
import { state } from './state';

/** Keeps the report of the last export. */
export const zapiszEksport = (report: ExportReport): void => void (state._eksport = report);

/** Forgets the recording before. */
export const nowoNagranie = (facts: RecordingReport): void => void (state._nagranie = { ...facts });

/** Adds to what is known of the last recording. */
export const zapiszNagranie = (facts: RecordingReport): void =>
  void (state._nagranie = { ...state._nagranie, ...facts });
