/*
 * Takes a chart through every other kind, in list order and in reverse, and expects its own
 * settings back, whether fresh or changed by hand.
 */
import { expect, test } from 'vitest';
import type { WidgetSettings } from '../core/types';
import { chartDefaults, KINDS, ofKind } from './settings';

/** Each is what charts of another kind begin with. */
const BY_HAND = { hole: 0.22, yaw: 0, tiltX: 12, depth: 1, refl: 0 };

test.each(KINDS)('%s comes back after all other kinds were tried, with what was set by hand', (kind) => {
  const fresh: WidgetSettings = { ...chartDefaults(kind), kind };
  // A kind gets only fields that it has: chartRace has none of these.
  const changed = Object.fromEntries(
    Object.entries({ ...fresh, ...BY_HAND }).filter(([field]) => field in fresh),
  );
  for (const first of [fresh, changed as WidgetSettings])
    for (const order of [KINDS, KINDS.toReversed()])
      expect(ofKind(order.reduce(ofKind, first), kind)).toMatchObject(first);
});
