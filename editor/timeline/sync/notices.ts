// What the user is told about recordings that were lined up.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { POWODY } from './clip-sound';
import { PEWNOSC_OK } from './best-lag';
import type { Compared, LeftOut } from './state';

export const notice = (text: string, isError = false): void => U.toast(`🔗 ${text}`, isError);

const reasons = (leftOut: LeftOut[]): string =>
  [...new Set(leftOut.map(({ powod }) => I18N.t(POWODY[powod])))].join(', ');

const isUnsure = ({ pewnosc }: Compared): boolean => pewnosc < PEWNOSC_OK;

function shiftText(result: Compared): string {
  const milliseconds = Math.round(result.delta! * 1000);
  const seconds = I18N.figures((Math.abs(milliseconds) / 1000).toFixed(3));
  return `${milliseconds < 0 ? '−' : '+'}${seconds} s${isUnsure(result) ? ' ⚠' : ''}`;
}

export function tellNothingMoved(notFound: number, leftOut: LeftOut[]): void {
  if (notFound > 0) return U.toast(I18N.t('sync.notFound'), true);
  const why = leftOut.length > 0 ? ` (${reasons(leftOut)})` : '';
  U.toast(I18N.t('sync.nothingToSync') + why, true);
}

export function tellMoved(moved: Compared[], notFound: number, leftOut: LeftOut[]): void {
  const unsure = moved.some(isUnsure);
  const texts = [I18N.t('sync.done', { n: moved.length, shifts: moved.map(shiftText).join(', ') })];
  if (unsure) texts.push(I18N.t('sync.unsure'));
  if (notFound > 0) texts.push(I18N.t('sync.someNotFound', { n: notFound }));
  if (leftOut.length > 0)
    texts.push(I18N.t('sync.someSkipped', { n: leftOut.length, why: reasons(leftOut) }));
  notice([...texts, I18N.t('sync.groupHint')].join(' '), unsure);
}
