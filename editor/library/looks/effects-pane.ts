// The panel of filters, motion effects and overlays; a click gives one to the selected clips.
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { DescribedRow } from '../../preview/catalogue';
import { Effects } from '../../preview/effects/effects';
import { dragOntoClip } from '../../timeline/gestures/drop';
import { changeClips, fillGrid, heading, lookTile, recentHeading } from './look-tiles';
import { MiniPreview } from './mini-preview';
import type { Drawer } from './mini-preview/drawers';

/** The letter stands before the id in the list of what was used last. */
type Kind = 'p' | 'm' | 'o';

/**
 * What the panel needs to treat all three kinds alike. An unknown id gives undefined from `find`,
 * on which the list of recent tiles relies.
 */
interface EffectKind {
  find(id: string): DescribedRow | undefined;
  /** The id that the clip has now. */
  get(clip: Clip): string;
  /**
   * Changes the clip in place, so it must run within an edit to be undoable; `changeClips` sees to
   * that.
   */
  set(clip: Clip, id: string): void;
  applied(name: string): string;
  removed(): string;
  draw(row: DescribedRow): Drawer;
}

/**
 * Builds a new object with the strength of the old look: snow at 0 becomes rain at 0, not rain at
 * a default. Other fields of the old look are not carried over.
 */
const withType = (look: Clip['fx'], type: string): Clip['fx'] => ({
  type,
  intensity: Effects.intensityOf(look),
});

const KINDS: Record<Kind, EffectKind> = {
  m: {
    find: Effects.motionById,
    get: (clip) => clip.fx.type,
    set: (clip, id) => (clip.fx = withType(clip.fx, id)),
    applied: (name) => `${I18N.t('effects.motionApplied')} ${name} ✔`,
    removed: () => I18N.t('effects.motionRemoved'),
    draw: ({ id }) => MiniPreview.motionDraw(id),
  },
  o: {
    find: Effects.overlayById,
    get: (clip) => clip.overlayFx.type,
    set: (clip, id) => (clip.overlayFx = withType(clip.overlayFx, id)),
    applied: (name) => `${I18N.t('effects.overlayApplied')} ${name} ✔`,
    removed: () => I18N.t('effects.overlayRemoved'),
    draw: ({ id }) => MiniPreview.overlayDraw(id),
  },
  p: {
    find: Effects.presetById,
    get: (clip) => clip.effects.preset,
    // Only the preset's id is replaced; values the user set beside it, such as the hue, stay.
    set: (clip, id) => (clip.effects.preset = id),
    applied: (name) => `${I18N.t('effects.filterApplied')} ${name}`,
    removed: () => I18N.t('effects.filterRemoved'),
    draw: ({ id }) => MiniPreview.filterDraw(Effects.presetById(id)?.filter ?? ''),
  },
};

/**
 * The filters' empty choice has an empty id, that of motion and overlays is "none"; both count as
 * no effect.
 */
const isNone = ({ id }: DescribedRow): boolean => !id || id === 'none';

function apply(kind: Kind, row: DescribedRow): void {
  const { get, set, applied, removed } = KINDS[kind];
  // Clips that only sound are passed over, even those made from a film. When nothing is left, the
  // message appears and neither the project nor the recent list is touched.
  const clips = S.selectedClips()
    .map(({ clip }) => clip)
    .filter(({ type, audioOnly }) => type !== 'audio' && !audioOnly);
  if (clips.length === 0) {
    U.toast(I18N.t('effects.selectVideoFirst'));
    return;
  }
  // Clips that all have this look already cause no undo step; the message and the entry among the
  // recent ones follow all the same.
  changeClips(
    clips,
    (clip) => get(clip) === row.id,
    (clip) => set(clip, row.id),
  );
  if (!isNone(row)) Recent.push('fx', `${kind}:${row.id}`);
  U.toast(isNone(row) ? removed() : applied(I18N.t(row.nameKey)));
  // Drawn again for the recent tiles; this also renews the marks of what is applied.
  renderPresetList();
}

function _tile(item: DescribedRow, onClick: () => void, fav: boolean, kind: Kind): HTMLElement {
  // Filters do not change over time and an empty choice has nothing to show, so these keep their
  // still.
  const animate = kind !== 'p' && !isNone(item);
  // A key such as "m:shake" does three jobs: it names the still, lets the tile be marked as
  // applied, and matches the entries used last.
  const tile = lookTile(item, onClick, fav, `${kind}:${item.id}`, KINDS[kind].draw(item), animate);
  dragOntoClip(tile, onClick);
  return tile;
}

const tileOf = (kind: Kind, row: DescribedRow, fav = false): HTMLElement =>
  _tile(row, () => apply(kind, row), fav, kind);

function recentTiles(): HTMLElement[] {
  const keys = Recent.get('fx');
  const tiles = keys.flatMap((key) => {
    const kind = key[0] as Kind;
    // "m:shake" splits into "m" and "shake". The check for an own property keeps stray entries
    // from reaching something inherited, and an id that no longer exists yields no tile.
    const row = Object.hasOwn(KINDS, kind) && KINDS[kind].find(key.slice(2));
    return row ? [tileOf(kind, row, true)] : [];
  });
  return keys.length > 0 ? [recentHeading(), ...tiles] : [];
}

function renderPresetList(): void {
  fillGrid('effectPresets', [
    ...recentTiles(),
    heading(`🎬 ${I18N.t('effects.headMotion')}`, I18N.t('effects.headMotionSub')),
    ...Effects.motion.map((row) => tileOf('m', row)),
    heading(`❄ ${I18N.t('effects.headOverlay')}`, I18N.t('effects.headOverlaySub')),
    ...Effects.overlays.map((row) => tileOf('o', row)),
    heading(`🎨 ${I18N.t('effects.headFilters')}`),
    ...Effects.presets.map((row) => tileOf('p', row)),
  ]);
}

export const EffectsPane = { renderPresetList };
