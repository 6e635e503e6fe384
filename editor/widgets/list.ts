// All kinds of widgets.
import { charts } from './charts/kinds';
import type { WidgetKind } from './core/types';
import { chapters } from './chapters/chapters';
import { checklist } from './checklist/checklist';
import { clock } from './clock/clock';
import { box3d } from './box3d/box3d';
import { countdown } from './countdown/countdown';
import { counter } from './counter/counter';
import { medal } from './medal/medal';
import { morph } from './morph/morph';
import { lens } from './lens/lens';
import { progress } from './progress/progress';
import { score } from './score/score';
import { speedo } from './speedometer/speedometer';
import { stopwatch } from './stopwatch/stopwatch';
import { subscribe } from './subscribe/subscribe';
import { trip } from './trip/trip';

/** In the order of their tiles. A new kind is a line here, beside its texts `widget.ID` and `widget.IDDesc`. */
export const LIST = {
  stopwatch,
  countdown,
  clock,
  progress,
  counter,
  chapters,
  checklist,
  subscribe,
  score,
  speedo,
  trip,
  lens,
  morph,
  medal,
  box3d,
  ...charts,
} satisfies Record<string, WidgetKind>;

export type WidgetId = keyof typeof LIST;
