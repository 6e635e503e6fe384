// All kinds of widgets.
import { charts } from './charts/kinds';
import type { WidgetKind } from './core/types';
import { progress } from './progress/progress';
import { speedo } from './speedometer/speedometer';
import { stopwatch } from './stopwatch/stopwatch';

/** In the order of their tiles. A new kind is a line here, beside its texts `widget.ID` and `widget.IDDesc`. */
export const LIST: Record<string, WidgetKind> = {
  stopwatch,
  // not built yet: countdown, clock
  progress,
  // not built yet: counter, chapters, checklist
  // not built yet: subscribe, score
  speedo,
  // not built yet: trip, lens
  // not built yet: morph, medal, box3d
  ...charts,
};
