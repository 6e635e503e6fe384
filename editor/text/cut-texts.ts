// Lets the pieces of a text go on as the whole did: words that stand are not typed again after a cut.
import { pieceTimes } from '../model/clips/piece';

export const textTimes = pieceTimes('text');
