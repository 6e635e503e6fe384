// Keeps what was read of a film, when its speedometer still wants it, and tells the user.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { settleLook } from '../../looks/remember';
import { isSpeedo, readingOf, settingsOf } from '../settings';
import { state } from '../state';
import type { SpeedoReading } from '../types';
import { _autoScale } from '../values/auto-scale';
import { beyond, ENOUGH_READ, isValue, percentOf, statsOf, withResults } from './plan';
import type { Found, Order } from './read-film';

const placeOf = ({ x, y, w, h, rot, keys }: SpeedoReading): string =>
  JSON.stringify([x, y, w, h, rot || 0, keys]);

/**
 * The user may have taken back the marking meanwhile, and with it brought back good readings of another place. A place
 * that was changed since is marked as dirty.
 */
const isWanted = (now: SpeedoReading, { read }: Order): boolean =>
  now.mediaId === read.mediaId &&
  now.variant === read.variant &&
  (now.dirty.length > 0 || placeOf(now) === placeOf(read));

/** `dirty` is the list with which the reading began. */
export function store(order: Order, { results, failure }: Found, dirty: SpeedoReading['dirty']): boolean {
  const clip = S.findClip(order.clip.id)?.clip;
  if (!isSpeedo(clip)) return false;
  const w = clip.text.widget;
  const read = readingOf(w) ?? { ...order.read, dirty };
  if (!isWanted(read, order)) return false;
  S.beginChange();
  w.read = read;
  const isWhole = !state._cancel && failure === null;
  // What the user had stays until the film is read there.
  const old = order.isPartial ? read.segs : isWhole ? [] : beyond(read.segs, order.outdated);
  read.segs = withResults(old, results);
  read.variant = order.variant;
  // Whoever changes the place replaces the list.
  if (isWhole && read.dirty === dirty) read.dirty = [];
  const stats = statsOf(read.segs);
  read.stats = stats;
  const hasGrown = _autoScale(w, stats.max, stats.ok);
  settleLook(clip);
  S.commitAfter();
  state._live.delete(clip.id);
  redraw('timeline', 'panel', 'frame');
  if (failure === null) tell(order, results, stats, hasGrown ? settingsOf(w).max : null);
  return true;
}

/** `scale` is the new end of the dial, when it has grown. */
function tell(
  { isPartial }: Order,
  results: Found['results'],
  { n, ok, max }: NonNullable<SpeedoReading['stats']>,
  scale: number | null,
): void {
  const renewed = results.flatMap(({ v }) => v);
  const pct = isPartial ? percentOf(renewed.filter(isValue).length, renewed.length) : percentOf(ok, n);
  const done = isPartial ? 'doneLocal' : state._cancel ? 'doneCancelled' : 'done';
  const isPoor = pct < ENOUGH_READ;
  const sentences = [
    I18N.t(`widget.${done}`, { pct, max: max === null ? '—' : Math.round(max) }),
    ...(scale === null ? [] : [I18N.t('widget.scaleGrew', { max: scale })]),
    ...(isPoor && !isPartial ? [I18N.t('widget.lowHint')] : []),
  ];
  U.toast(sentences.join(' '), isPoor);
}
