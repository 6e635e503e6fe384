// What is to be drawn at a moment: the data, the time, values, places, and the texts and colours for them.
import { D } from '../data/d';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';
import { color } from './colours';
import { stateAt, timing } from './moment';
import { fmt, nice } from './values';

/** The sample, as long as the chart has no data that can be read. */
function data(w: ChartSettings): Ready {
  const own = D.parse(w.data);
  return own.ok ? own : (D.parse(D.SAMPLE) as Ready);
}

export const S0 = { data, timing, frame: stateAt, color, fmt, nice };
