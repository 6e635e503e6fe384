// The built-in sound effects and their categories.
import type { TextKey } from '../../i18n/i18n';
import type { SfxGraph } from './blocks';
import { accents } from './recipes/accents';
import { action } from './recipes/action';
import { ambience } from './recipes/ambience';
import { bells } from './recipes/bells';
import { clicks } from './recipes/clicks';
import { games } from './recipes/games';
import { people } from './recipes/people';
import { retro } from './recipes/retro';

/**
 * What the rest of the editor knows of an effect. An absent `volume` counts as 1 when a clip is
 * made.
 */
export interface SfxDef {
  /** Projects keep it, and the effect's random numbers come from it. */
  id: string;
  /**
   * Translated when the effect is imported, and the result is stored as the item's name.
   */
  nameKey: TextKey;
  descKey: TextKey;
  ico: string;
  /** Seconds. */
  dur: number;
  /** Index in `CATS`. */
  cat: number;
  /** Copies of it laid one after another join without a seam. */
  loop?: boolean;
  /** Level of its loudest sample, 0..1. */
  peak?: number;
  /** Of a new clip: a background's loudest moment comes to −28 LUFS, below any voice. */
  volume?: number;
  /**
   * Returns nothing: only what reaches `g.out`, directly or through other nodes, is heard.
   */
  build(g: SfxGraph): void;
}

/**
 * The recipes' names are the effects' ids, so renaming one cuts it off from the projects that hold
 * the old id. Names must differ across the groups too: a later spread silently replaces an earlier
 * recipe of the same name.
 */
const RECIPES = {
  ...accents,
  ...clicks,
  ...bells,
  ...retro,
  ...people,
  ...action,
  ...ambience,
  ...games,
};

/**
 * An id without a recipe does not compile. The text keys follow from it: 'rain' gives `sfx.rain`
 * and `sfxDesc.rain`, and both texts are needed.
 */
const def = (
  id: keyof typeof RECIPES,
  ico: string,
  cat: number,
  dur: number,
  more?: Pick<SfxDef, 'loop' | 'peak' | 'volume'>,
): SfxDef => ({
  id,
  nameKey: `sfx.${id}`,
  descKey: `sfxDesc.${id}`,
  ico,
  dur,
  cat,
  build: RECIPES[id],
  ...more,
});

/**
 * The position is what `cat` refers to: rain's 6 is `sfxCat.ambient`. One put in between would
 * move the effects of all later categories, so add new ones at the end.
 */
export const CATS: { ico: string; key: TextKey }[] = [
  { ico: '⇄', key: 'sfxCat.transitions' },
  { ico: '🖱️', key: 'sfxCat.clicks' },
  { ico: '🔔', key: 'sfxCat.bells' },
  { ico: '📀', key: 'sfxCat.retro' },
  { ico: '👥', key: 'sfxCat.people' },
  { ico: '💥', key: 'sfxCat.action' },
  { ico: '🌧️', key: 'sfxCat.ambient' },
  { ico: '🎮', key: 'sfxCat.games' },
];

/**
 * Not sorted by category: 'impact' has 0 but stands after the backgrounds, so group by `cat` and
 * not by position. `dur` has to cover what the recipe schedules: the level of 'thunder' reaches
 * its end at 5.95 of 6 seconds.
 */
export const LIST: SfxDef[] = [
  def('whoosh', '💨', 0, 0.9),
  def('swipe', '👆', 0, 0.42),
  def('riser', '📈', 0, 2.4),
  def('hit', '💢', 0, 0.7),
  def('drop', '⤵️', 0, 1.3),
  def('echohit', '🌀', 0, 1.7),
  def('pop', '🫧', 1, 0.18),
  def('click', '🖱️', 1, 0.08),
  def('beep', '📟', 1, 0.2, { peak: 0.4 }),
  def('beepGo', '🏁', 1, 0.75, { peak: 0.3 }),
  def('shutter', '📸', 1, 0.32),
  def('typing', '⌨️', 1, 2),
  def('ding', '🔔', 2, 1.4),
  def('chime', '🎐', 2, 2.2),
  def('magic', '✨', 2, 1.6),
  def('glitch', '📟', 3, 0.55),
  def('scratch', '💿', 3, 0.75),
  def('vinyl', '📀', 3, 3),
  def('applause', '👏', 4, 3),
  def('laugh', '😂', 4, 2.4),
  def('heartbeat', '🫀', 4, 2.4),
  def('explosion', '💥', 5, 2.8),
  def('scooter', '🛵', 5, 3.8),
  def('rain', '🌧️', 6, 8, { loop: true, peak: 0.55, volume: 0.13 }),
  def('forest', '🌲', 6, 8, { loop: true, peak: 0.5, volume: 0.18 }),
  def('ocean', '🌊', 6, 8, { loop: true, peak: 0.55, volume: 0.18 }),
  def('fire', '🔥', 6, 8, { loop: true, peak: 0.5, volume: 0.29 }),
  def('wind', '💨', 6, 8, { loop: true, peak: 0.5, volume: 0.18 }),
  def('night', '🌙', 6, 8, { loop: true, peak: 0.45, volume: 0.3 }),
  def('city', '🏙️', 6, 8, { loop: true, peak: 0.5, volume: 0.23 }),
  def('impact', '🎬', 0, 3.4),
  def('reverseSwell', '🔺', 0, 2),
  def('passBy', '🛩️', 0, 1.8),
  def('swordShing', '🗡️', 5, 1.6),
  def('thunder', '⛈️', 5, 6),
  def('tapeStop', '📼', 3, 1.5),
  def('success', '✅', 1, 1.3),
  def('error', '❌', 1, 0.55, { peak: 0.6 }),
  def('cashRegister', '💰', 2, 1.5),
  def('boing', '🌀', 7, 1, { peak: 0.7 }),
  def('coin', '🪙', 7, 0.6, { peak: 0.5 }),
  def('levelUp', '⭐', 7, 1.1, { peak: 0.55 }),
  def('laser', '🔫', 7, 0.4, { peak: 0.7 }),
  def('jump', '🦘', 7, 0.32, { peak: 0.5 }),
];

/**
 * Undefined for an unknown id, such as one from a later version of the program. Searching the
 * list, not looking up a key of `RECIPES`, also keeps inherited names like 'constructor' from
 * being found.
 */
export const byId = (id: string): SfxDef | undefined => LIST.find((one) => one.id === id);
