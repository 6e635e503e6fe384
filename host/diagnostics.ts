// What only the host can tell the diagnostics window.
import { arch, cpus, platform, release, totalmem } from 'node:os';
import { version } from '../package.json';
import type { FfmpegInfo, HostDiagnostics } from '../common/bridge';
import { browserFeatures, browserVersions } from '../desktop/browser/browser-report';
import { encoderNames, substitutes } from '../desktop/ffmpeg/encoders';
import { toolPath } from '../desktop/find-program';
import { runTool } from './ffmpeg/ffmpeg';
import { filtersSource, filtryBinarki, WYMAGANE_FILTRY } from './ffmpeg/filters';
import { state } from './state';

/**
 * Holds the promise, not its result, so that calls made while ffmpeg is still being asked share
 * one round of questions.
 */
let known: Promise<FfmpegInfo> | undefined;

/** Asks ffmpeg once: the window may be opened many times. */
export const diagFfmpeg = (): Promise<FfmpegInfo> => (known ??= askFfmpeg());

/**
 * Fills `info` step by step. When a question fails, the later ones are skipped, but what was found
 * before stays and `blad` gets the message.
 */
async function askFfmpeg(): Promise<FfmpegInfo> {
  const info: FfmpegInfo = {
    sciezka: toolPath('ffmpeg') ?? '',
    wersja: '',
    h264mf: false,
    svtav1: false,
    blad: null,
  };
  // This answer is kept as well: an ffmpeg that turns up later isn't noticed as long as the module
  // stays loaded.
  if (!info.sciezka) return { ...info, blad: 'nie znaleziono binarki' };
  const ask = async (question: string) => (await runTool('ffmpeg', ['-hide_banner', question])).output;
  try {
    const [firstLine = ''] = (await ask('-version')).split('\n', 1);
    info.wersja = firstLine.replace(/^ffmpeg version /, '').trim();
    Object.assign(info, encodersInList(await ask('-encoders')));
    const filters = await filtryBinarki();
    // When the filters are unknown, each required one counts as lacking and the number is 0.
    const brak = WYMAGANE_FILTRY.filter((name) => !filters?.has(name));
    info.filtry = { n: filters?.size ?? 0, brak, ...filtersSource };
  } catch (error) {
    info.blad = (error as Error).message;
  }
  return info;
}

/**
 * Looks for whole names, so an encoder whose name merely begins with "h264_mf" doesn't count as
 * that one.
 */
export function encodersInList(list: string) {
  const names = encoderNames(list);
  return {
    h264mf: names.has('h264_mf'),
    svtav1: names.has('libsvtav1'),
    aacmf: names.has('aac_mf'),
    aacNative: names.has('aac'),
    zamiast: substitutes(names),
  };
}

export async function diagInfo(): Promise<HostDiagnostics> {
  // The browser must be in the state before this is called.
  const browser = state.browser!;
  const processors = cpus();
  // The three are asked at the same time. Each question to the browser has its own fallback,
  // because a single rejection would lose the whole report.
  const [versions, features, ffmpeg] = await Promise.all([
    browserVersions(browser).catch(() => ({ shell: '', engine: '' })),
    browserFeatures(browser).catch((error: Error) => ({ flagi: '', gpu: { blad: error.message } })),
    diagFfmpeg(),
  ]);
  // Memory is counted in units of 1024³ bytes and rounded to one decimal: 8,000,000,000 bytes give
  // 7.5. An empty list of processors gives 0 cores and no model name.
  return {
    wersjaApp: version,
    ...versions,
    runtime: process.versions.node,
    platforma: platform(),
    arch: arch(),
    system: release(),
    pamiecGB: Math.round((totalmem() / 1024 ** 3) * 10) / 10,
    rdzeni: processors.length,
    procesor: processors[0]?.model ?? '',
    katalogTymczasowy: state.TEMP_DIR,
    ...features,
    ffmpeg,
    skroty: state.SKROTY_STAN,
  };
}
