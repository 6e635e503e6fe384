// The panel's buttons that bring pictures in without their background.
import { own } from '../../../common/records';
import { I18N } from '../../i18n/i18n';
import { onRefresh } from '../../panels/kit/refresh';
import { _btnRow, type Button } from '../../panels/kit/simple';
import { labelOf, type Param, read, type Subject } from '../panel/subject';
import { ponownie, state, zestaw, zPliku } from './jobs';

/** They rest while a picture is being made. */
function restingButtons(section: HTMLElement, ...buttons: Button[]): void {
  // The new row has to be the section's last child when the buttons are looked up, so nothing may
  // be added in between.
  _btnRow(section, buttons);
  for (const button of section.lastElementChild!.querySelectorAll('button')) {
    // Runs once now and again at each refresh, which a job asks for when it begins and when it
    // ends.
    const show = (): void => void (button.disabled = state._zajety);
    show();
    onRefresh(button, show);
  }
}

/** Above the first of several fields that belong together ("przycisk zestawu"). */
export function przyciskZestawu(section: HTMLElement, subject: Subject, p: Param<'image'>): void {
  const fields = subject.def.params.filter(
    (other): other is Param<'image'> =>
      other.type === 'image' && Boolean(other.cutout && other.set) && other.set === p.set,
  );
  // The button stands only above the first field of its set, and a set with a single field gets
  // none.
  if (fields.length < 2 || fields[0] !== p) return;
  const { t } = I18N;
  const pola = fields.map((field) => labelOf(subject, field)).join(', ');
  restingButtons(section, [
    `📁 ${t('pwidget.cutSet', { n: fields.length })}`,
    () => void zestaw(subject.clip, fields),
    'accent',
    t('pwidget.cutSetTip', { pola }),
  ]);
}

export function przyciski(section: HTMLElement, subject: Subject, p: Param<'image'>): void {
  const { t } = I18N;
  const { clip } = subject;
  // Without a picture this is undefined and the second button is left out, so the assertion in its
  // handler holds.
  const mediaId = own(read(subject, p), 'mediaId') as string | undefined;
  const fromFile: Button = [
    `📁 ${t('pwidget.cutFromFile')}`,
    () => void zPliku(clip, p),
    'ghost',
    t('pwidget.cutFromFileTip'),
  ];
  const again: Button = [
    `✂️ ${t('pwidget.cutAgain')}`,
    () => void ponownie(clip, p, mediaId!),
    'ghost',
    t('pwidget.cutAgainTip'),
  ];
  restingButtons(section, fromFile, ...(mediaId ? [again] : []));
}
