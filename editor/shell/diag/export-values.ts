// Writes what an export has told about its sources, its sound and its slowest frames.
import { fmtTime } from '../../base/values/time-texts';
import type { DecoderStats, FinishedExport, SlowFrame, SoundRecord, SourceRecord } from '../../export/report';
import { I18N } from '../../i18n/i18n';
import { decimals, FAULT, megabits } from './rows';

/** Describes the slowest frames. */
export function _opisWolne(frames: SlowFrame[]): string {
  if (frames.length === 0) return I18N.t('diag.slowNone');
  const line = ({ f, czas, ms, przygotowanie: prep, render, koder, zdarzenia }: SlowFrame): string => {
    // Without a hardware encoder ffmpeg gets pictures, and the rest of the time went there.
    const enc = koder || Math.max(0, ms - prep - render);
    const stages = I18N.t('diag.slowStages', { prep, render, enc });
    const events = zdarzenia.length > 0 ? ` • ${zdarzenia.join('; ')}` : '';
    return `#${f} (${fmtTime(czas)}): ${decimals(ms / 1000)} s — ${stages}${events}`;
  };
  return frames.map(line).join('\n');
}

/** Describes the mix of the sound. */
export function _opisDzwiek(sound: SoundRecord | undefined): string {
  if (!sound) return '—';
  const { blad, klipow, wMiksie, pominiete, sekund, szczytDb, ogranicznikDb = 0, ogranicznikS = 0 } = sound;
  if (blad !== null) return I18N.t('diag.expAudioFailed', { msg: blad });
  if (klipow === 0) return I18N.t('diag.expAudioNoClips');
  const parts = [I18N.t('diag.expAudioMix', { n: wMiksie, total: klipow, s: I18N.figures(sekund) })];
  if (pominiete.length > 0) {
    const list = pominiete.map(({ nazwa, powod }) => `${nazwa} (${powod})`).join('; ');
    parts.push(`${I18N.t('diag.expAudioSkipped', { n: pominiete.length })}: ${list}`);
  }
  if (ogranicznikDb > 0)
    parts.push(
      I18N.t('diag.expAudioLimiter', {
        peak: I18N.figures(szczytDb ?? '?'),
        db: I18N.figures(ogranicznikDb),
        s: I18N.figures(ogranicznikS),
      }),
    );
  return (wMiksie === 0 ? FAULT : '') + parts.join(' • ');
}

function copyText({ kopia, fragmentow, sekundKopii = 0 }: SourceRecord): string {
  if (!kopia) return I18N.t('diag.srcDirect');
  if (!fragmentow) return I18N.t('diag.srcProxy');
  return I18N.t('diag.srcProxyParts', { n: fragmentow, s: I18N.figures(sekundKopii) });
}

/** Many films have a rate like 30000/1001. */
const rateText = (fps: number): string => (fps ? I18N.figures(Number(fps.toFixed(3))) : '?');

/** `copies` counts the sources that got a working copy. */
export function _opisZrodla(sources: SourceRecord[], copies = 0): string {
  if (sources.length === 0) return copies > 0 ? I18N.t('diag.expProxyOnly', { n: copies }) : '—';
  const line = (source: SourceRecord): string => {
    const { nazwa, fps, plik } = source;
    return `${nazwa} — ${rateText(fps)} fps, ${copyText(source)}${plik && ` (${plik})`}`;
  };
  return sources.map(line).join('\n');
}

/** Follows the format. */
export function _opisJakosci({ bitrate, jakosc }: Pick<FinishedExport, 'bitrate' | 'jakosc'>): string {
  const parts = [''];
  if (bitrate) parts.push(`${megabits(bitrate)} Mbit/s`);
  if (jakosc) {
    const level = `${jakosc[0].toUpperCase()}${jakosc.slice(1)}`;
    const name = jakosc === 'manual' ? I18N.t('diag.expQualityManual') : I18N.t(`modalExport.q${level}`);
    parts.push(`${I18N.t('diag.expQuality')}: ${name}`);
  }
  return parts.join(' • ');
}

export function _opisSeq(stats: DecoderStats | null): string {
  if (!stats) return I18N.t('diag.seqOff');
  const { zrodel, klatek, pominietych, pustych, sprzetowo, wideo, powody } = stats;
  const parts = [I18N.t('diag.seqFmt', { n: zrodel, frames: klatek, skipped: pominietych })];
  if (zrodel > 0) parts.push(I18N.t(sprzetowo === false ? 'diag.seqSw' : 'diag.seqHw'));
  if (pustych > 0) parts.push(I18N.t('diag.seqEmpty', { n: pustych }));
  if (wideo > 0) parts.push(I18N.t('diag.seqFallback', { n: wideo }));
  return parts.join(' • ') + (powody.length > 0 ? ` (${powody.join('; ')})` : '');
}
