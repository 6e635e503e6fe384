// Reads the number that a filmed display shows: one to five digits with at most one decimal point.
import { teach } from './learn';
import { unpack } from './packed';
import { read } from './read';
import { templates } from './templates';

/** Pixels' height of the pictures for which all this is tuned. */
const H = 80;

export const DigitOCR = { H, read, teach, unpack, templates };
