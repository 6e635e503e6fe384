// Turns what the user changes by hand into a look of the user's own: one for each series of changes to a clip, from its
// selection until others are selected.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

interface Series {
  /** "Patterns": how the selected clips looked when they were selected, by their ids; null: not at all. */
  _wzorce: Map<string, string | null>;
  /** "Series": the clip that the user is changing, and the own look that follows it. */
  _seria: { clipId: string; entryId: string } | null;
}

export const newSeries = (): Series => ({ _wzorce: new Map(), _seria: null });

/** A list of looks that the user made, newest first. */
export interface OwnLooks<Look extends { id: string }> {
  series: Series;
  /** Equal texts for equal looks; null for clips whose looks stand on no list, or on another. */
  lookOf(clip: Clip): string | null;
  list(): Look[];
  save(list: Look[]): void;
  /** It is the look of new clips, or that of one of the `others`. */
  isKnown(clip: Clip, look: string, others: Look[]): boolean;
  /** `running` is what the series has made so far. */
  make(clip: Clip, running?: Look): Look;
}

/** Later changes are compared with the looks that the selected clips have now. */
function beginSeries<Look extends { id: string }>({ series, lookOf }: OwnLooks<Look>): void {
  const looks = new Map(S.selectedClips().map(({ clip }) => [clip.id, lookOf(clip)]));
  // An undo raises "selection" too, and who tries one thing after the other wants one look of it.
  if ([...looks.keys()].join() !== [...series._wzorce.keys()].join()) series._seria = null;
  series._wzorce = looks;
}

/** To be called after every edit with the first selected clip, whatever was edited. */
function followHand<Look extends { id: string }>(looks: OwnLooks<Look>, clip: Clip | undefined): void {
  const { series } = looks;
  const look = clip ? looks.lookOf(clip) : null;
  if (!clip?.text || look === null) return;
  const before = series._wzorce.get(clip.id) ?? null;
  if (before === null) series._wzorce.set(clip.id, look);
  if (before === null || before === look) return;

  const list = looks.list();
  const running = list.find(({ id }) => series._seria?.clipId === clip.id && id === series._seria.entryId);
  const others = list.filter((entry) => entry !== running);
  if (looks.isKnown(clip, look, others)) return;
  const entry = looks.make(clip, running);
  looks.save([entry, ...others]);
  series._seria = { clipId: clip.id, entryId: entry.id };
  clip.text._styleId = entry.id;
}

export function watchHand<Look extends { id: string }>(looks: OwnLooks<Look>): void {
  const begin = (): void => beginSeries(looks);
  S.on('selection', begin);
  // An undo is no change by hand.
  S.on('project', begin);
  S.on('change', () => followHand(looks, S.selectedClips()[0]?.clip));
}
