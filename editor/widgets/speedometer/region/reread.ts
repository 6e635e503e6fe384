// Reads a film again where the region has changed, once nothing else is going on.
import { U } from '../../../base/u';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { analyze } from '../reading/analyze';
import { coverage } from '../reading/ranges';
import { isSpeedo, readingOf } from '../settings';
import { state } from '../state';

const DELAY_MS = 1200;
const LATER_MS = 1500;
/** The share of the widget from which only the changed stretches are read. */
const NEARLY_ALL = 0.97;

/** Ids of the speedometers that wait. */
const waiting = new Set<string>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Its readings will be renewed without anybody's doing. */
export const isRereadComing = (id: string): boolean => waiting.has(id) || state._busy === id;

/** For whoever changes a region: a reading that runs meanwhile needn't ask whether more is to be read. */
export function _scheduleReread({ id }: Pick<Clip, 'id'>, ms = DELAY_MS): void {
  waiting.add(id);
  wait(ms);
}

function wait(ms: number): void {
  clearTimeout(timer);
  timer = setTimeout(() => void reread(), ms);
}

/** The panel for long jobs shows only one, with its cancel button. */
const mustWait = (): boolean =>
  state._busy !== null || state._drag || Playback.playing || U.progress._shown || S.isExporting();

async function reread(): Promise<void> {
  if (mustWait()) return wait(LATER_MS);
  for (const id of waiting) {
    waiting.delete(id);
    const clip = S.findClip(id)?.clip;
    if (!isSpeedo(clip) || !readingOf(clip.text.widget)?.dirty.length) continue;
    await analyze(clip, { partial: coverage(clip) >= NEARLY_ALL });
    if (waiting.size > 0) wait(LATER_MS);
    return;
  }
}
