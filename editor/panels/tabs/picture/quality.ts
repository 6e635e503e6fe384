// The quality of a clip's picture, and the way to a better film.
import { I18N } from '../../../i18n/i18n';
import { Refresh } from '../../../jobs/refresh/refresh';
import { S } from '../../../model/s';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow } from '../../kit/simple';
import { switchField } from '../fields';
import type { Shown } from '../tab';

/**
 * Builds two switches that write to the clip's effects and, for a film, a button that opens the
 * refresh job with its hint.
 */
export function quality(box: HTMLElement, { clip, media }: Shown): void {
  const section = _section(box, `💎 ${I18N.t('propSection.quality')}`, 'Jakość');
  switchField(section, 'prop.enhanceQuality', () => clip.effects, 'enhance');
  switchField(section, 'prop.sharpen', () => clip.effects, 'sharpen');
  // Pictures, clips without a media item, missing films and compound clips keep the two switches
  // and get no button.
  if (media?.type !== 'video' || media.missing || S.isCompound(clip)) return;
  _btnRow(section, [[I18N.t('prop.refreshOld'), () => Refresh.open(media, clip)]]);
  _hint(section, I18N.t('propHint.refreshOld'));
}
