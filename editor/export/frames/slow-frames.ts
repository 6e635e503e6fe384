// Remembers the slowest frames of an export, for who wants to know what held it up.
import { SeqDec } from '../../media/seqdec/seqdec';
import { Preview } from '../../preview/preview';
import type { SlowFrame, StageTimes } from '../report';
import { state } from '../state';

const SLOW_MS = 300;
const KEPT = 8;

/** `before` and `after` are the sums of all frames around this one. */
export function keepIfSlow(
  frame: number,
  time: number,
  ms: number,
  before: StageTimes,
  after: StageTimes,
): void {
  // Taken in any case: it must tell of one frame only.
  const zdarzenia = SeqDec.zbierzZdarzenia();
  if (ms <= SLOW_MS) return;
  const klipy: string[] = [];
  Preview.forEachVisual(time, ({ id }) => klipy.push(id));
  const share = (stage: keyof StageTimes) => Math.round(after[stage] - before[stage]);
  const slow: SlowFrame = {
    f: frame + 1,
    ms: Math.round(ms),
    czas: time,
    przygotowanie: share('przygotowanie'),
    render: share('render'),
    koder: share('koder'),
    klatkaVf: share('klatkaVf'),
    klipy,
    zdarzenia,
  };
  state._wolne = [...state._wolne, slow].sort((a, b) => b.ms - a.ms).slice(0, KEPT);
}
