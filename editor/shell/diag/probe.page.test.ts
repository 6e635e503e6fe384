/*
 * Checks the hardware section of the report, from the questions put to the encoders down to the
 * wording of the rows. Two doubles give the answers: a spy on `VideoEncoder.isConfigSupported` for
 * the film sizes, and a mocked `ScreenEnc` for the recording check and the capture probe. Tests
 * read the result through `rows()`, where six film rows come first, the recording row has index 6
 * and capture rows start at 7. The probe's answer is cached in `state._koder`, so a test that
 * changes the doubles midway has to empty it. The spy is set up on loading, so the tests need a
 * page that has `VideoEncoder`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { settings } from '../../base/settings/settings';
import { ScreenEnc, type CaptureVariant } from '../../recording/encoder/screen-enc';
import { hardwareSection } from './probe';
import { suchaProba } from './probe-capture';
import { state } from './state';

// Vitest lifts this call above the imports, so the modules under test get the mock as well.
// `_powod` is a plain string here that tests set themselves.
vi.mock('../../recording/encoder/screen-enc', () => ({
  ScreenEnc: { _powod: '', wspierany: vi.fn(), suchaProba: vi.fn() },
}));
const recorder = vi.mocked(ScreenEnc);
const support = vi.spyOn(VideoEncoder, 'isConfigSupported');

beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div><button id="diagProbe"></button>';
  // Without this the cached encoder answer of one test would be served to the next, and its
  // doubles would never be asked.
  Object.assign(state, { _koder: null, _proby: null });
  settings.removeItem('zx-screenrec');
  recorder.wspierany.mockReset().mockResolvedValue(null);
  support.mockReset().mockImplementation(async (config) => ({ config, supported: false }));
});
afterEach(() => void vi.unstubAllGlobals());

const rows = async (): Promise<[string, string][]> => (await hardwareSection()).wiersze;

test('every size is asked for once, as the export does it', async () => {
  support.mockImplementation(async (config) => ({ config, supported: config.codec === 'avc1.640033' }));
  expect((await rows()).slice(2, 4)).toEqual([
    ['H.264   3840×2160', 'hardware: YES (avc1.640033)'],
    ['AV1   1920×1080', expect.stringMatching(/^✖ hardware: no .* libsvtav1$/)],
  ]);
  // That makes 18 questions for six film rows. The second `rows()` below leaves the count as it
  // is, because `_badajKoder` answers from `state._koder`.
  expect(support).toHaveBeenCalledTimes(3 * 2 + 3 * 4);
  // AV1 is the last family asked. Its 7,200,000 bit/s are 60% of the 12,000,000 that the probe
  // starts from.
  expect(support).toHaveBeenLastCalledWith(
    expect.objectContaining({ codec: 'av01.0.08M.08', bitrate: 7_200_000, framerate: 30 }),
  );
  await rows();
  expect(support).toHaveBeenCalledTimes(18);
});

test('without a video encoder there is one row, whatever else is known', async () => {
  // Stubbing alone would leave the name in `window`, and the code tests with `in`, so the property
  // is deleted too. The stub has to come first: it remembers the original, which
  // `unstubAllGlobals` puts back.
  vi.stubGlobal('VideoEncoder', undefined);
  delete (window as Partial<typeof window>).VideoEncoder;
  state._proby = { nasze: { blad: 'x' } };
  expect(await rows()).toEqual([['—', 'WebCodecs is not available in this window']]);
});

/**
 * Two formats times three sizes fill the indexes 0 to 5.
 */
const recordingRow = async (): Promise<string> => (await rows())[6][1];

test('a refused recording tells why, and what would work', async () => {
  settings.setItem('zx-screenrec', JSON.stringify({ res: '1440', fps: 60, quality: 'high' }));
  recorder.wspierany.mockImplementation(async (w, h, fps, bitrate) => {
    // Each question overwrites the reason, as the 30 fps one does here with "". The row can say
    // "too fast" only if the reason was read before the alternatives were tried.
    recorder._powod = fps > 30 ? 'too fast' : '';
    return fps > 30 ? null : { codec: 'avc1.640034', width: w, height: h, bitrate };
  });
  expect(await recordingRow()).toBe(
    '✖ too fast  •  2560×1440 @ 60 fps, 44 Mbit/s  •  the encoder does accept: 2560×1440 @ 30 fps',
  );

  state._koder = null;
  settings.setItem('zx-screenrec', JSON.stringify({ res: '1080', fps: 25 }));
  recorder._powod = '';
  recorder.wspierany.mockReset().mockResolvedValue(null);
  expect(await recordingRow()).toBe(
    '✖ the hardware encoder refused every configuration  •  1920×1080 @ 30 fps, 12 Mbit/s  •  none of the typical settings passed',
  );
  // 1920×1080 @ 30 has no lower candidate, so the first question remains the only one.
  expect(recorder.wspierany).toHaveBeenCalledOnce();
});

test('the screen is recorded with all its pixels', async () => {
  // With no stored settings the size comes from the screen in physical pixels: 1920 × 1.5 = 2880
  // and 1080 × 1.5 = 1620.
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValueOnce(1.5);
  vi.spyOn(window, 'screen', 'get').mockReturnValue({ width: 1920, height: 1080 } as Screen);
  recorder.wspierany.mockImplementation(async (width, height, _, bitrate) => ({
    codec: 'avc1.640034',
    width,
    height,
    bitrate,
    bitrateMode: 'constant',
    latencyMode: 'realtime',
  }));
  expect(await recordingRow()).toBe(
    'hardware: YES (avc1.640034, constant/realtime, 28 Mbit/s)  •  2880×1620 @ 30 fps, 28 Mbit/s',
  );
});

test('a refused capture does not end the tests of the other ways', async () => {
  const results: Partial<Record<CaptureVariant, object>> = {
    nasze: {
      naSek: 29.96,
      odebranych: 150,
      trwalo: 5.007,
      lukaMediana: 33.4,
      lukaMax: 80.6,
      ustawienia: { width: 1920, height: 1080, frameRate: 30 },
      staty: { total: 151, delivered: 150, discarded: 1 },
      blad: null,
    },
    minimalne: { blad: 'Permission denied' },
    oba: { naSek: 1, ustawienia: null, staty: null },
    hint: {},
  };
  recorder.suchaProba.mockImplementation(async ({ wariant }) => results[wariant!]!);
  const seen: number[] = [];
  // Takes off the six film rows and the recording row, which leaves the number of capture rows.
  const show = async () => void seen.push((await rows()).length - 7);
  await suchaProba(show);
  // One drawing after each variant, and a last one from `finally` that adds no row.
  expect(seen).toEqual([1, 2, 3, 4, 4]);
  state._koder = null;
  expect((await rows()).slice(7, 9)).toEqual([
    [
      'dry capture probe (no encoder)',
      '30.0 frames/s (150 in 5.0 s), gap median 33 ms, longest 81 ms  •  1920×1080 @ 30 fps  •  track: produced 151, discarded 1',
    ],
    ['probe: minimal constraints (like an ordinary browser)', '✖ Permission denied'],
  ]);
  expect(document.querySelector<HTMLButtonElement>('#diagProbe')!.disabled).toBe(false);
});
