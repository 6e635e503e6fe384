// The report's section on the last export: how it was made, and where its time went.
import { torLabel } from '../../export/dialog/labels';
import type { ExportReport, FailedExport, FinishedExport, StageTimes } from '../../export/report';
import { I18N, type TextKey } from '../../i18n/i18n';
import { _opisDzwiek, _opisJakosci, _opisSeq, _opisWolne, _opisZrodla } from './export-values';
import { decimals, emptySection, FAULT, row, section } from './rows';
import { state, type DiagSection, type Row } from './state';

const STAGES: [TextKey, keyof StageTimes][] = [
  ['diag.phSeek', 'przygotowanie'],
  ['diag.phRender', 'render'],
  ['diag.phJpeg', 'transport'],
  ['diag.phSend', 'wysylka'],
  ['diag.phVf', 'klatkaVf'],
  ['diag.phEnc', 'koder'],
];

const formatText = ({ format, tor, sprzetowy }: ExportReport): string =>
  `${format} • ${tor ? torLabel(tor) : I18N.t(sprzetowy ? 'export.hwEncoder' : 'export.compatMode')}`;

function sizeRow({ w, h, fps, szybki }: ExportReport): Row {
  const speed = szybki ? ` • ${I18N.t('export.fastModeSuffix')}` : '';
  return row('diag.expRes', `${w}×${h} @ ${fps} fps${speed}`);
}

const lastRows = (report: ExportReport, copies?: number): Row[] => [
  row('diag.expSources', _opisZrodla(report.zrodla, copies)),
  row('diag.expSeq', _opisSeq(report.seq)),
  row('diag.expSlow', _opisWolne(report.wolne)),
  row('diag.expPath', report.plik || '—'),
];

const failedRows = (report: FailedExport): Row[] => [
  row(
    'diag.expFailed',
    `${FAULT}${I18N.t('diag.expFailedAt', { f: report.klatka, n: report.klatek })}: ${report.blad}`,
  ),
  row('diag.expFormat', formatText(report)),
  sizeRow(report),
  row('diag.expTime', `${report.sekund} s`),
  ...lastRows(report),
];

function timeText({ sekund, faststart, ...report }: FinishedExport): string {
  const stages = I18N.t('diag.expStages', {
    prep: decimals(report.sekPrzygotowania),
    loop: decimals(report.sekPetli),
    fin: decimals(report.sekFinalizacji),
  });
  return `${sekund} s  =  ${stages}${faststart ? '' : ` (${I18N.t('diag.expNoFaststart')})`}`;
}

function finishedRows(report: FinishedExport): Row[] {
  const perFrame = (ms: number): string => `${decimals(ms / Math.max(1, report.klatek))} ms`;
  return [
    row('diag.expFormat', formatText(report) + _opisJakosci(report)),
    sizeRow(report),
    row('diag.expFrames', report.klatek),
    row('diag.expAudio', _opisDzwiek(report.dzwiek)),
    row('diag.expTime', timeText(report)),
    row('diag.expPerFrame', perFrame(report.sekPetli * 1000)),
    ...STAGES.map(([label, stage]) => row(label, perFrame(report[stage]))),
    ...lastRows(report, report.kopie),
  ];
}

export function exportSection(): DiagSection {
  const report = state._eksport;
  if (!report) return emptySection('diag.secExport', 'diag.none');
  return section('diag.secExport', report.blad === undefined ? finishedRows(report) : failedRows(report));
}
