// What the last comparison of sounds found.
import type { ClipEntry } from '../../model/types';
import type { Reason } from './clip-sound';

/** A clip that couldn't be compared. */
export interface LeftOut {
  entry: ClipEntry;
  powod: Reason;
}

export interface Compared {
  entry: ClipEntry;
  /** Where the clip must begin to play together with the reference. */
  start: number;
  /** How sure the match is. */
  pewnosc: number;
  ncc: number;
  /** When the film comes to the event that both hear. */
  czasZdarzenia: number | null;
  /** Seconds by which the clip was moved. */
  delta?: number;
}

export const state = {
  /** The last comparison. */
  ostatni: null as { wyniki: (LeftOut | Compared)[] } | null,
};
