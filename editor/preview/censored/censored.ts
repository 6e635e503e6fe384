// What is hidden stays hidden: what censors cover is noted in the films, and looked for before it leaves the program.
import { initNotes as init, noteOlder } from './notes';
import { acceptOthers, findOthers, knownOthers, warning } from './other-picture';
import { findUncovered } from './uncovered';

export const Censored = {
  init,
  noteOlder,
  findUncovered,
  findOthers,
  acceptOthers,
  knownOthers,
  warning,
};
