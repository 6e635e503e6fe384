// Reads a film again where the region has changed, once nothing else is going on.
import { U } from '../../../base/u';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { type Pieces, watchCuts } from '../../../timeline/placing/pieces';
import type { WidgetClip } from '../../core/types';
import { analyze } from '../reading/analyze';
import { coverage } from '../reading/ranges';
import { isSpeedo, readingOf } from '../settings';
import { state } from '../state';

const DELAY_MS = 1200;
const LATER_MS = 1500;
/** The share of the widget from which only the changed stretches are read. */
const NEARLY_ALL = 0.97;

/** The speedometers that wait, by their ids; the user may cut them meanwhile. */
const waiting = new Map<string, Pieces>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Its readings will be renewed without anybody's doing. */
export const isRereadComing = (id: string): boolean => waiting.has(id) || state._busy === id;

/** For whoever changes a region: a reading that runs meanwhile needn't ask whether more is to be read. */
export function _scheduleReread(clip: Clip, ms = DELAY_MS): void {
  if (!waiting.has(clip.id)) waiting.set(clip.id, watchCuts([clip]));
  wait(ms);
}

function wait(ms: number): void {
  clearTimeout(timer);
  timer = setTimeout(() => void reread(), ms);
}

/** The panel for long jobs shows only one, with its cancel button. */
const mustWait = (): boolean =>
  state._busy !== null || state._drag || Playback.playing || U.progress._shown || S.isExporting();

const isOutOfDate = (clip: Clip): clip is WidgetClip =>
  isSpeedo(clip) && S.findClip(clip.id) !== null && Boolean(readingOf(clip.text.widget)?.dirty.length);

async function reread(): Promise<void> {
  if (mustWait()) return wait(LATER_MS);
  for (const [id, pieces] of waiting) {
    waiting.delete(id);
    const [clip, ...others] = [...pieces().keys()].filter(isOutOfDate);
    if (!clip) continue;
    for (const other of others) waiting.set(other.id, watchCuts([other]));
    await analyze(clip, { partial: coverage(clip) >= NEARLY_ALL });
    if (waiting.size > 0) wait(LATER_MS);
    return;
  }
}
