// The report's section on the last screen recording: what was asked for, and what came out.
import { I18N } from '../../i18n/i18n';
import type { RecordingReport } from '../../recording/capture/report';
import { decimals, emptySection, FAULT, megabits, megabytes, row, section, yesOrNo } from './rows';
import { state, type DiagSection, type Row } from './state';

/** Seconds; a shorter recording says nothing about how fast it was made. */
const MEASURABLE = 0.2;
/** Of the requested bit rate; below, the encoder may not have kept up, or the screen stood still. */
const LOW_PERCENT = 50;
/** Seconds by which the picture may be shorter than the voice. */
const MISMATCH = 0.5;

/**
 * Zero bytes read the same as an unknown size: a dash.
 */
const bytesText = (bytes: number | undefined): string => (bytes ? `${megabytes(bytes)} MB` : '—');

const secondsText = (seconds = 0): string => (seconds > 0 ? `${decimals(seconds, 2)} s` : '—');

/** A few frames are always on their way when the recording stops. */
const isWorthTelling = (lost: number, of: number): boolean => lost > Math.max(3, of / 10);

/** Frames that were received and not recorded, and those that came and were not received. */
function lostFrames(report: RecordingReport): { onWay: number; inBuffer: number } {
  // Each missing count falls back to the next one down the line, so its difference becomes 0. A
  // recorder that doesn't report a figure is therefore not accused of losing frames.
  const { klatekPrawdziwych: used = 0, klatekOdebranych: received = used, statyToru } = report;
  const { delivered = received } = statyToru ?? {};
  // Small losses become 0 here, so callers need only test for more than 0. Of 500 frames 50 may be
  // missing; 51 are told.
  const worth = (lost: number, of: number): number => (isWorthTelling(lost, of) ? lost : 0);
  return { onWay: worth(received - used, received), inBuffer: worth(delivered - received, delivered) };
}

function sizeText(report: RecordingReport): string {
  const { w = '?', h = '?', fps = '?', zrodloW = '?', zrodloH = '?', skalowanie } = report;
  const scaled = skalowanie ? `  •  ${I18N.t('diag.recScaled', { w: zrodloW, h: zrodloH })}` : '';
  return `${w}×${h} @ ${fps} fps${scaled}`;
}

function bitrateRow(report: RecordingReport): Row | false {
  const { bityZadane = 0, bajty = 0, dlugoscWebm = 0, tikowSpoznionych = 0 } = report;
  // Keeps both divisions below from a zero divisor, and drops the row where there is nothing to
  // compare.
  if (bityZadane <= 0 || bajty <= 0 || dlugoscWebm <= MEASURABLE) return false;
  const reached = (bajty * 8) / dlugoscWebm;
  // Rounded before it is compared with the limit, so 49.5% counts as 50 and passes. The figure
  // shown and the verdict thus always agree.
  const percent = Math.round((reached / bityZadane) * 100);
  const text = I18N.t('diag.recBitrateFmt', {
    osiagnieta: megabits(reached),
    zadana: megabits(bityZadane, 0),
    proc: percent,
  });
  if (percent >= LOW_PERCENT) return row('diag.recBitrate', text);
  const { onWay, inBuffer } = lostFrames(report);
  // A low rate alone proves nothing, since a still screen needs few bits. It becomes a fault only
  // together with a late tick or a loss big enough for `lostFrames` to report.
  const isBehind = tikowSpoznionych > 0 || onWay > 0 || inBuffer > 0;
  return row(
    'diag.recBitrate',
    isBehind
      ? `${FAULT}${text} — ${I18N.t('diag.recBitrateLow')}`
      : `${text} — ${I18N.t('diag.recBitrateDup')}`,
  );
}

/** Where the frames between the screen and the hardware encoder went. */
function captureRows(report: RecordingReport): (Row | false)[] {
  const { klatekPrawdziwych: used, klatekOdebranych: received, dlugoscWebm: seconds = 0 } = report;
  // An undefined count means that frames were not counted, and all these rows are left out. A
  // count of 0 is a finding and keeps them.
  if (used === undefined || seconds <= MEASURABLE) return [];
  const { fps = '?', lukaMediana = 0, lukaMax = 0, kolejkaMax, hint } = report;
  // `fps` may be "?" here, which is fit for the text but not for dividing; the expected gap
  // therefore reads `report.fps` again and assumes 30 if it is missing or 0. At 60 fps it is 1000
  // / 60, rounded to 17 ms.
  const gap = {
    mediana: Math.round(lukaMediana),
    max: Math.round(lukaMax),
    fps,
    oczek: Math.round(1000 / (report.fps || 30)),
  };
  const { onWay, inBuffer } = lostFrames(report);
  return [
    row(
      'diag.recCapture',
      I18N.t('diag.recCaptureFmt', { osiagniete: decimals((received ?? used) / seconds), zadane: fps }),
    ),
    lukaMediana > 0 && row('diag.recGap', I18N.t('diag.recGapFmt', gap)),
    kolejkaMax !== undefined && row('diag.recQueue', kolejkaMax),
    ...trackRows(report, seconds, inBuffer),
    tickRow(report),
    onWay > 0 && row('diag.recLost', `${onWay} (${received} → ${used})`),
    !!hint &&
      row(
        'diag.recHint',
        `${I18N.t(hint === 'motion' ? 'screenrec.hintMotion' : 'screenrec.hintDetail')}  (${hint})`,
      ),
  ];
}

/**
 * `lost` comes from `lostFrames` and has already passed its limit. Without the track's counters
 * there is neither row, which fits the loss of 0 worked out in that case.
 */
function trackRows({ statyToru }: RecordingReport, seconds: number, lost: number): (Row | false)[] {
  if (!statyToru) return [];
  const naSek = decimals(statyToru.total / seconds);
  return [
    row('diag.recTrack', I18N.t('diag.recTrackFmt', { ...statyToru, naSek })),
    lost > 0 && row('diag.recLostBuffer', lost),
  ];
}

/**
 * No row when the timer gap was not measured. The mark depends on the number of late ticks alone:
 * a long gap with none late is shown as an ordinary value.
 */
function tickRow({ tikMax, tikowSpoznionych: late = 0 }: RecordingReport): Row | false {
  if (tikMax === undefined) return false;
  const text = I18N.t('diag.recTickFmt', { max: Math.round(tikMax), n: late });
  return row('diag.recTick', (late > 0 ? FAULT : '') + text);
}

function narrationRows(report: RecordingReport): (Row | false)[] {
  const { micPorcje, micBajty, micDlugosc: voice = 0, dlugoscKoncowa, dlugoscWebm } = report;
  // Zero chunks still bring up the rows, because they show that a voice was expected and nothing
  // came. Zero bytes or a zero length do not do so by themselves.
  if (micPorcje === undefined && !micBajty && !voice) return [];
  // `||` and not `??`, so that a final length of 0 also gives way to the raw length. If neither is
  // known, `picture` is 0 and no mismatch is claimed.
  const picture = dlugoscKoncowa || dlugoscWebm || 0;
  return [
    row('diag.recMicChunks', micPorcje ?? '—'),
    row('diag.recMicSize', bytesText(micBajty)),
    row('diag.recMicDur', secondsText(voice)),
    picture > 0 && voice - picture > MISMATCH && row('diag.recMismatch', secondsText(voice - picture)),
  ];
}

export function recordingSection(): DiagSection {
  const report = state._nagranie;
  if (!report) return emptySection('diag.secRec', 'diag.none');
  const { dzwiekSystemu, klatekPrawdziwych, klatekDuplikatow = 0, konwersja } = report;
  // Rows that don't apply arrive as false and are dropped by `section`. Those written without a
  // condition stay and show a dash or "?" for what is unknown, so a recording still in progress
  // can be reported too.
  return section('diag.secRec', [
    row('diag.recRes', sizeText(report)),
    row('diag.recEncoder', report.koder || '—'),
    row('diag.recSysAudio', dzwiekSystemu === undefined ? '—' : yesOrNo(dzwiekSystemu)),
    row(report.sprzetowy ? 'diag.recFramesSent' : 'diag.recChunks', report.porcje ?? '—'),
    row('diag.recSize', bytesText(report.bajty)),
    row('diag.recDurWebm', secondsText(report.dlugoscWebm)),
    row('diag.recDurFinal', secondsText(report.dlugoscKoncowa)),
    bitrateRow(report),
    ...captureRows(report),
    klatekPrawdziwych !== undefined && row('diag.recFrames', `${klatekPrawdziwych} / ${klatekDuplikatow}`),
    !!konwersja && row('diag.recConv', konwersja),
    ...narrationRows(report),
  ]);
}
