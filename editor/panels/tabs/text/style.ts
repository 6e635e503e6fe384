// Ready-made and own looks: a click gives one to the selected titles.
import { redraw } from '../../../base/redraw';
import { Recent } from '../../../base/settings/recent';
import { U } from '../../../base/u';
import { finishHand } from '../../../base/window/hand';
import { I18N } from '../../../i18n/i18n';
import { styleGrid } from '../../../library/texts/style-grid';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { TextClips } from '../../../text/text-clips';
import type { CustomTextStyle, TextPreset } from '../../../text/types';
import { frames } from '../../../timeline/kinds';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { targets } from '../../kit/subject';

function apply(style: TextPreset | CustomTextStyle): void {
  finishHand();
  const clips = targets();
  const n = S.edit(() => {
    const settle = clips.map((clip) => frames.holdPlace(clip));
    const restyled = TextClips.applyStyle(clips, style);
    for (const end of settle) end();
    return restyled;
  });
  if (n === 0) return;
  const isOwn = 'style' in style;
  if (!isOwn) Recent.push('text', style.id);
  redraw('panel');
  const name = isOwn ? I18N.t('textClips.customStyle') : TextClips.name(style);
  U.toast(
    n > 1 ? I18N.t('textClips.styleAppliedMany', { name, n }) : I18N.t('textClips.styleApplied', { name }),
  );
}

/** Who tries one look after the other finds the list where it was. */
let scrolled = 0;

export function styles(box: HTMLElement, clip: Clip): void {
  if (!TextClips.canRestyle(clip)) return;
  const section = _section(box, `🎨 ${I18N.t('propSection.textStyle')}`, 'Styl tekstu');
  _hint(section, `${I18N.t('propHint.textStyleQuick')} ${I18N.t('propHint.textStyleCustom')}`);
  const grid = styleGrid(clip.text._preset, apply, clip.text._styleId);
  section.append(grid);
  grid.scrollTop = scrolled;
  grid.addEventListener('scroll', () => (scrolled = grid.scrollTop));
}
