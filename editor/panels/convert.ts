// The last section of an element's first tab: makes a compound clip of it, which can do more.
import { I18N, type TextKey } from '../i18n/i18n';
import { S } from '../model/s';
import { Compound } from '../timeline/edits/compound';
import { _hint } from './kit/hint';
import { _section } from './kit/section';
import { _btnRow } from './kit/simple';
import type { Shown } from './tabs/tab';

function convert(): void {
  const [entry, ...others] = S.selectedClips();
  if (others.length > 0) Compound.createFromSelection();
  else if (entry) Compound.wrapAsClip(entry);
}

export function _convertSection(
  box: HTMLElement,
  button: TextKey = 'prop.btn.convertToFullClip',
): HTMLElement {
  const section = _section(box, `🧩 ${I18N.t('propSection.convertToClip')}`, 'Zamiana w klip');
  section.classList.add('convert');
  _btnRow(section, [[I18N.t(button), convert, 'accent']]);
  _hint(section, I18N.t('propHint.convertToClipExplain'));
  return section;
}

/** The tab that ends with the section; none for clips that gain nothing by it. */
export function convertTab({ clip, track, media }: Shown): string | undefined {
  if (S.isCompound(clip) || track.type === 'audio') return undefined;
  if (clip.type === 'text' || clip.type === 'shape' || clip.type === 'censor') return clip.type;
  return media?.type === 'image' ? 'video' : undefined;
}
