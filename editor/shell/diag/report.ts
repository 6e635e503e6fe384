// Puts the report together, and writes it as the text that users send with their message.
import { exportSection } from './export-section';
import { focusSection } from './focus-section';
import { ffmpegSection, gpuSection, programSection, shortcutsSection } from './host-sections';
import { hardwareSection } from './probe';
import { recordingSection } from './recording-section';
import { state, type DiagSection } from './state';

export async function _sekcje(): Promise<DiagSection[]> {
  // The rest is looked at afterwards, when it is shown.
  const hardware = await hardwareSection();
  const gpu = gpuSection();
  return [
    programSection(),
    hardware,
    exportSection(),
    recordingSection(),
    ffmpegSection(),
    shortcutsSection(),
    focusSection(),
    ...(gpu.wiersze.length > 0 ? [gpu] : []),
  ];
}

/** Of the last report when none is given. */
export function tekst(report: DiagSection[] = state._ostatnie ?? []): string {
  // Whoever reads it knows it by its first line, in any language.
  const lines = ['Tavelo — diagnostyka', new Date().toLocaleString(), ''];
  for (const { tytul, wiersze } of report)
    lines.push(`== ${tytul} ==`, ...wiersze.map(([label, value]) => `  ${label}: ${value}`), '');
  return lines.join('\n');
}
