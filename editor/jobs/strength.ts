// Takes the shake out of clips.
import { I18N, type TextKey } from '../i18n/i18n';
import { smoothOf } from '../model/clips/clip-span';
import type { Clip } from '../model/types';
import { Censored } from '../preview/censored/censored';
import { forChosen, steadyAll } from './steady-clips';
import type { Strength } from './steady-film';
import { losesTransparency, tellMade } from './transparency';

export const LEVELS: { id: Strength; name: TextKey }[] = [
  { id: '', name: 'stab.levelNone' },
  { id: 'light', name: 'stab.levelLight' },
  { id: 'std', name: 'stab.levelStandard' },
  { id: 'strong', name: 'stab.levelStrong' },
];

function levelName(id: string): string {
  const level = LEVELS.find((one) => one.id === id);
  return level ? I18N.t(level.name) : id;
}

/** For the selected clips that can be steadied, else for the entry's; an empty strength gives the shake back. */
export const setStrength = (entry: { clip: Clip }, strength: Strength): Promise<void> =>
  forChosen(entry, async (clips) => {
    const isSpoilt = losesTransparency(clips);
    const known = Censored.knownOthers();
    const done = await steadyAll(clips, {
      title: strength || clips.some((clip) => smoothOf(clip) > 0) ? 'progress.stabilize' : null,
      failed: 'stab.failed',
      wanted: (clip) => ({ strength, smooth: smoothOf(clip) }),
      notice: () => strength && I18N.t('stab.stabilizing', { level: levelName(strength) }),
    });
    if (done === 0) return;
    const warning = Censored.warning(known);
    if (!strength) return tellMade(I18N.t('stab.disabled'), false, warning);
    const text = done > 1 ? I18N.t('stab.stabilizedCount', { n: done }) : I18N.t('stab.stabilizedOne');
    tellMade(text, isSpoilt, warning);
  });
