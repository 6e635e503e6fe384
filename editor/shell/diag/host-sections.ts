// The report's sections on what the host knows: the system, ffmpeg, the shortcuts and the graphics card.
import type { FfmpegInfo } from '../../../common/bridge';
import { I18N } from '../../i18n/i18n';
import { state as shell } from '../state';
import { emptySection, FAULT, megabytes, row, section, yesOrFault } from './rows';
import { state, type DiagSection, type Row } from './state';

const known = () => state._info ?? {};

function screenText(): string {
  const { screen, devicePixelRatio: ratio } = window;
  return `${screen.width}×${screen.height}${ratio === 1 ? '' : `  ×${ratio}`}`;
}

function tempText(folder: string): string {
  const { tempInfo } = known();
  if (!tempInfo) return folder;
  return `${folder}  (${I18N.t('diag.tempSize', { n: tempInfo.files, mb: megabytes(tempInfo.bytes, 0) })})`;
}

export function programSection(): DiagSection {
  const { platforma = '?', arch = '', system, ...info } = known();
  return section('diag.secProgram', [
    row('diag.appVersion', `v${info.wersjaApp ?? shell.version}`),
    ['Node.js', info.runtime || '?'],
    ['Chromium', info.shell || '?'],
    ['V8', info.engine || '?'],
    row('diag.system', `${platforma} ${arch}${system ? ` (${system})` : ''}`),
    row('diag.cpu', info.procesor || '?'),
    row('diag.cores', info.rdzeni ?? '?'),
    row('diag.ram', info.pamiecGB ? `${I18N.figures(info.pamiecGB)} GB` : '?'),
    row('diag.lang', I18N.lang),
    row('diag.screen', screenText()),
    !!info.katalogTymczasowy && row('diag.temp', tempText(info.katalogTymczasowy)),
    !!info.flagi && row('diag.flags', info.flagi),
  ]);
}

function encodersText({ h264mf, svtav1, aacmf, aacNative, zamiast }: Partial<FfmpegInfo>): string {
  const encoder = (name: string, isThere: boolean | undefined): string => {
    const other = zamiast?.[name];
    return `${name}${other ? ` → ${other}` : ''}: ${yesOrFault(!!isThere || !!other)}`;
  };
  const parts = [encoder('h264_mf', h264mf), encoder('libsvtav1', svtav1), encoder('aac_mf', aacmf)];
  // Where it does the work of Windows' own, it has to be there.
  if (aacNative && zamiast?.aac_mf !== 'aac') parts.push(FAULT + I18N.t('diag.ffAacNative'));
  return parts.join('   •   ');
}

function filtersText(filters: FfmpegInfo['filtry']): string {
  if (!filters) return '—';
  const { n, brak, zrodlo, naglowek } = filters;
  const missing = `${FAULT}${I18N.t('diag.ffFiltersMissing')} ${brak.join(', ')}`;
  const parts = [n, brak.length > 0 ? missing : I18N.t('diag.ffFiltersOk')];
  if (zrodlo) parts.push(`(${zrodlo})`);
  return parts.join('   •   ') + (naglowek && `\n      -filters → ${naglowek}`);
}

export function ffmpegSection(): DiagSection {
  const info: Partial<FfmpegInfo> = known().ffmpeg ?? {};
  return section('diag.secFfmpeg', [
    row('diag.ffPath', info.sciezka || '—'),
    row('diag.ffVersion', info.wersja || (info.blad ? FAULT + info.blad : '—')),
    row('diag.ffEncoders', encodersText(info)),
    row('diag.ffFilters', filtersText(info.filtry)),
  ]);
}

export function shortcutsSection(): DiagSection {
  const { skroty = [] } = known();
  if (skroty.length === 0) return emptySection('diag.secShortcuts', 'diag.scNone');
  return section(
    'diag.secShortcuts',
    skroty.map(({ accel, ok, blad }): Row => [
      accel,
      ok ? I18N.t('diag.scOk') : FAULT + (blad || I18N.t('diag.scTaken')),
    ]),
  );
}

export const gpuSection = (): DiagSection => section('diag.secGpu', Object.entries(known().gpu ?? {}));
