// The words of a title.
import { el } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { renewLabel } from '../../../timeline/view/rows';
import { onRefresh } from '../../kit/refresh';
import { _section } from '../../kit/section';
import { wireTyping } from '../../kit/typing';
import { text } from './fields';

export function content(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `📝 ${I18N.t('propSection.content')}`, 'Treść');
  const field = el('textarea');
  field.id = 'propTextArea';
  field.rows = 3;
  const show = (): void => void (field.value = text.valueOf(clip, 'content'));
  show();
  onRefresh(field, show);
  field.ariaLabel = I18N.t('propSection.content');
  wireTyping(field, (words) => {
    clip.text!.content = words;
    renewLabel(clip);
  });
  section.append(field);
}
