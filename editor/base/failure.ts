// What the user is told of a failed job.
import { hostText, type HostText } from '../../common/host-texts';
import { I18N } from '../i18n/i18n';
import { fileName } from './values/paths';

/** How far a job was, which ffmpeg tells again and again. */
const STATUS = /^(frame|size)=/;

/** Of the system, by the codes that its errors begin with. Texts that end in a space name the file. */
const SYSTEM_ERRORS: Record<string, HostText> = {
  ENOENT: 'errNoFile',
  ENOTDIR: 'errNoFile',
  EACCES: 'errNoAccess',
  EPERM: 'errNoAccess',
  ENOSPC: 'errDiskFull',
  EDQUOT: 'errDiskFull',
};

function systemError(message: string): string | null {
  const [, code = '', path = ''] = /^([A-Z]+): [^']*(?:'(.*)')?/.exec(message) ?? [];
  if (!Object.hasOwn(SYSTEM_ERRORS, code)) return null;
  const text = hostText(I18N.lang, SYSTEM_ERRORS[code]);
  return text.endsWith(' ') ? text + fileName(path) : text;
}

/** ffmpeg's log, which a failure carries, says at its end what is wrong. */
export function reason(error: unknown): string {
  const message = String(error instanceof Error ? error.message : error);
  const known = systemError(message);
  if (known) return known;
  const lines = message
    .split(/[\r\n]+/)
    .map((line) => line.trim())
    .filter((line) => line && !STATUS.test(line));
  return [...new Set([lines[0], lines.at(-1)])].join(' — ');
}

/** The user stopped the job and needn't be told. */
export const wasCancelled = (error: unknown): boolean =>
  error instanceof Error && error.message === 'cancelled';
