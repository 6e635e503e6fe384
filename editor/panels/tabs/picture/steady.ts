// Takes the shake out of a film.
import { I18N } from '../../../i18n/i18n';
import { StabFx } from '../../../jobs/stab-fx';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow, type Button } from '../../kit/simple';
import type { Shown } from '../tab';

/**
 * Builds a row of buttons, one for each strength that StabFx lists, for clips it finds eligible;
 * other clips get no section.
 */
export function steadying(box: HTMLElement, shown: Shown): void {
  const { clip } = shown;
  if (!StabFx._eligible(clip)) return;
  const section = _section(box, `🎯 ${I18N.t('propSection.stabilization')}`, 'Stabilizacja');
  // The button whose id equals the clip's present strength is drawn as primary, the others as
  // ghost.
  const levels = StabFx.LEVELS.map(({ id, name }): Button => [
    I18N.t(name),
    () => void StabFx.setStrength(shown, id),
    StabFx.strengthOf(clip) === id ? 'primary' : 'ghost',
  ]);
  _btnRow(section, levels);
  _hint(section, I18N.t('propHint.stabilizationExplain'));
}
