// Knows which drawings the window can show: each SVG is tried once, where it can do no harm.
import { turns } from '../../common/turns';
import { isDrawnInTime } from '../../desktop/browser/drawing-trial';
import { state } from '../state';
import { answersByFile } from '../files/answers-by-file';

/** Each can take gigabytes of memory before it is ended. */
const TRIALS_AT_ONCE = 2;

const inTurn = turns(TRIALS_AT_ONCE);

export const isHarmless = answersByFile((path) => inTurn(() => isDrawnInTime(state.browser!, path)));
