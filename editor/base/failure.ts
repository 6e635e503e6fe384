// What the user is told of a failed job.
import { hostText, type HostText } from '../../common/host-texts';
import { I18N } from '../i18n/i18n';
import { fileName } from './values/paths';

/** Of the system, by the codes that its errors begin with. Texts that end in a space name the file. */
const SYSTEM_ERRORS: Record<string, HostText> = {
  ENOENT: 'errNoFile',
  ENOTDIR: 'errNoFile',
  EACCES: 'errNoAccess',
  EPERM: 'errNoAccess',
  ENOSPC: 'errDiskFull',
  EDQUOT: 'errDiskFull',
  ETIMEDOUT: 'errDriveSilent',
};

function systemError(message: string): string | null {
  const [, code = '', path = ''] = /^([A-Z]+): [^']*(?:'(.*)')?/.exec(message) ?? [];
  if (!Object.hasOwn(SYSTEM_ERRORS, code)) return null;
  const text = hostText(I18N.lang, SYSTEM_ERRORS[code]);
  return text.endsWith(' ') ? text + fileName(path) : text;
}

/** A sentence for the user, and below it what else is known, mostly from ffmpeg. */
export function linesOf(error: unknown): string[] {
  const message = String(error instanceof Error ? error.message : error);
  const known = systemError(message);
  return known ? [known] : message.split('\n').filter((line) => line.trim());
}

/** What ffmpeg says of files that it can't read. */
const DAMAGED = /Invalid data found|moov atom not found/;

/** The sentence alone, for notices: what ffmpeg says helps nobody there. */
export function reason(error: unknown): string {
  const lines = linesOf(error);
  return lines.some((line) => DAMAGED.test(line)) ? hostText(I18N.lang, 'errDamaged') : (lines[0] ?? '');
}

/** With ffmpeg's last words, where the job can't be tried again. */
export const reasonInFull = (error: unknown): string =>
  [reason(error), ...linesOf(error).slice(1).slice(-1)].join(' — ');

/** The user stopped the job and needn't be told. */
export const wasCancelled = (error: unknown): boolean =>
  error instanceof Error && error.message === 'cancelled';
