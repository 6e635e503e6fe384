// Names of formats and encoding paths, as the user reads them.
import type { ExportMode } from '../../../common/export-records';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { FilmFormat } from './bitrate';

const PATH_KEYS: Record<ExportMode, TextKey> = {
  h264: 'export.hwEncoder',
  av1hw: 'export.hwEncoder',
  av1h264: 'export.av1ViaH264',
  sw: 'export.compatMode',
};

export const formatLabel = (film: FilmFormat): string => (film === 'av1' ? 'AV1' : 'H.264');

export const torLabel = (path: ExportMode): string => I18N.t(PATH_KEYS[path]);
