// Makes anew what is gone of the files that clips play instead of their media.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { CleanSound } from './clean-sound/clean-sound';
import { ReverseFx } from './reverse';
import { StabFx } from './stab-fx';
import { filmless } from './work-files';

/** The host finds at once what is still there. False when the user has cancelled it, or opened another project. */
export async function restoreWorkFiles(): Promise<boolean> {
  const { project } = S;
  // Each is made from the one before.
  const isWhole = (await ReverseFx.ensureAll()) && (await StabFx.ensureAll());
  if (S.project !== project) return false;
  await CleanSound.ensureDenoised();
  if (!isWhole) U.toast(I18N.t('clipFilms.lacking', { n: (await filmless(S.everyClip())).length }));
  return isWhole;
}
