// All kinds of widgets.
import { charts } from './charts/kinds';
import type { WidgetKind } from './core/types';
import { clock } from './clock/clock';
import { box3d } from './box3d/box3d';
import { countdown } from './countdown/countdown';
import { counter } from './counter/counter';
import { medal } from './medal/medal';
import { morph } from './morph/morph';
import { progress } from './progress/progress';
import { speedo } from './speedometer/speedometer';
import { stopwatch } from './stopwatch/stopwatch';
import { trip } from './trip/trip';

/** In the order of their tiles. A new kind is a line here, beside its texts `widget.ID` and `widget.IDDesc`. */
export const LIST: Record<string, WidgetKind> = {
  stopwatch,
  countdown,
  clock,
  progress,
  counter,
  // not built yet: chapters, checklist
  // not built yet: subscribe, score
  speedo,
  trip,
  // not built yet: lens
  morph,
  medal,
  box3d,
  ...charts,
};
