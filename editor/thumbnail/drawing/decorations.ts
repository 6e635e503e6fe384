// The kinds that only templates bring.
import { lines } from './lines';
import { sheets } from './sheets';

export const decorations = { ...lines, ...sheets };
