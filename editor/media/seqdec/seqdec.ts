// The sequential decoder of films.
import { Source } from './source';
import { countFailure, dostepny, state, zbierzZdarzenia, zeruj } from './state';

/** Gives a film's frames in order without seeking, for who needs them all: the export above all. */
export const SeqDec = Object.assign(state, { dostepny, zeruj, zbierzZdarzenia, countFailure, Source });
