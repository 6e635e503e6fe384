// Encodes a screen recording by the hardware, at a constant frame rate.
import { suchaProba } from './dry-test';
import { wspierany } from './ladder';
import { przerwij, start, stop, wynik } from './recording';
import { state } from './state';

export type { CaptureVariant, DryCapture } from './dry-test';
export type { TrackCounts } from './track-frames';

export const ScreenEnc = Object.assign(state, { wspierany, start, stop, wynik, przerwij, suchaProba });
