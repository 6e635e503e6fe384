// The engine of the charts, as others use it.
import { D } from './data/d';
import { PALETTES } from './kit/colours';
import { G } from './kit/g';
import { S0 } from './kit/s0';
import { KINDS } from './settings';
import { TOUR } from './tour/tour';

export const CHART = { D, S0, G, KINDS, PALETTES, TOUR };
