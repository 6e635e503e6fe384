// The lines of the export dialog that tell what the chosen settings come to.
import { byId, textEl } from '../../base/window/elements';
import { MEGABYTE, toTenths } from '../../base/values/numbers';
import { durShort, fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import {
  _bitrate,
  _effectiveBitrate,
  bitrateChoice,
  bitrateFactor,
  CRF,
  filmBytes,
  format,
  quality,
  type BitrateChoice,
  type FilmFormat,
} from './bitrate';
import { filmFps, frameCount, range, resolution } from './film-range';
import { formatLabel } from './labels';

/** The longest portrait film, in seconds, that video sites take as a short one. */
const SHORTS_MAX = 60.5;

/** "157 MB" or "1.53 GB". */
const fmtMB = (mb: number): string => (mb >= 1024 ? `${(mb / 1024).toFixed(2)} GB` : `${Math.round(mb)} MB`);

/** Mbit/s of bit/s, with at most one decimal place. */
const _mbps = (bitrate: number): string => String(Math.round(bitrate / 100_000) / 10);

const fileSize = (bitrate: number, seconds: number): string =>
  I18N.figures(fmtMB(filmBytes(bitrate, seconds) / MEGABYTE));

export function updateSummary(): void {
  const { w, h } = resolution();
  const fps = filmFps();
  const { t0, t1 } = range();
  const seconds = t1 - t0;
  const film = format();
  const choice = bitrateChoice(w, h, fps, CRF);
  const bitrate = _effectiveBitrate(choice.bitrate, film);

  const facts = [
    I18N.t('export.summary', {
      w,
      h,
      fps,
      t0: fmtTime(t0),
      t1: fmtTime(t1),
      // Like the times beside it: a film until 1:59 isn't 1:58 long.
      dur: durShort(toTenths(seconds)),
      frames: frameCount(seconds, fps),
    }),
    `${I18N.figures((bitrate / 1_000_000).toFixed(1))} Mbit/s${bitrateFactor(film) < 1 ? ` (${formatLabel(film)})` : ''}`,
    `~${fileSize(bitrate, seconds)}`,
  ];
  const summary = byId('expSummary');
  summary.textContent = facts.join(' • ');
  if (h > w && seconds > SHORTS_MAX)
    summary.append(' • ', textEl('strong', '', I18N.t('export.shortsWarning')));
  updateQualityHint(w, h, fps, seconds, film, choice);
}

/** What the chosen quality costs and saves. */
function updateQualityHint(
  w: number,
  h: number,
  fps: number,
  seconds: number,
  film: FilmFormat,
  choice: BitrateChoice,
): void {
  byId<HTMLSelectElement>('expQuality').disabled = choice.manual;
  byId('expQualityHint').textContent = choice.manual
    ? I18N.t('modalExport.qHintManual')
    : qualityHint(
        _effectiveBitrate(_bitrate(w, h, fps, CRF), film),
        _effectiveBitrate(choice.bitrate, film),
        seconds,
      );
}

function qualityHint(highest: number, chosen: number, seconds: number): string {
  const { id, mul } = quality();
  const values = { mbps: I18N.figures(_mbps(chosen)), desc: I18N.t(`modalExport.qDesc_${id}`) };
  if (mul === 1) return I18N.t('modalExport.qHintMax', values);
  const size = { size: fileSize(chosen, seconds), sizeMax: fileSize(highest, seconds) };
  return I18N.t('modalExport.qHint', {
    ...values,
    pct: Math.round((1 - filmBytes(chosen, 1) / filmBytes(highest, 1)) * 100),
    sizes: seconds > 0 ? I18N.t('modalExport.qHintSizes', size) : '',
  });
}
