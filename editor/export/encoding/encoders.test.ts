import { afterEach, expect, test, vi } from 'vitest';
import { _makeAv1Encoder, _makeEncoder, _makePosredniEncoder, H264_CODECS } from './encoders';

/** Notes what hardware is asked for. */
function hardware(supports: (config: VideoEncoderConfig) => boolean) {
  const asked: VideoEncoderConfig[] = [];
  vi.stubGlobal('VideoEncoder', {
    isConfigSupported: async (config: VideoEncoderConfig) => {
      asked.push(config);
      return { config: {}, supported: supports(config) };
    },
  });
  return asked;
}

afterEach(() => void vi.unstubAllGlobals());

test('the first accepted codec is used as it was asked for; a failing question counts as a refusal', async () => {
  const asked = hardware(({ codec }) => {
    if (codec === H264_CODECS[1]) throw new Error('driver');
    return codec === 'avc1.4D0034';
  });
  const config = await _makeEncoder(1920, 1080, 30, 15_600_000, 'constant');
  expect(config).toBe(asked[3]);
  expect(config).toEqual({
    codec: 'avc1.4D0034',
    width: 1920,
    height: 1080,
    framerate: 30,
    bitrate: 15_600_000,
    bitrateMode: 'constant',
    hardwareAcceleration: 'prefer-hardware',
    latencyMode: 'quality',
    avc: { format: 'annexb' },
  });
});

test('AV1 is asked for with its share of the bits', async () => {
  hardware(() => true);
  expect(await _makeAv1Encoder(1920, 1080, 30, 10_000_000)).toMatchObject({
    codec: 'av01.0.16M.08',
    bitrate: 6_000_000,
    bitrateMode: 'variable',
  });
});

test.each([
  [2560, 1440, 60, [110_592_000, 60_000_000, 35_000_000]],
  [1920, 1080, 30, [31_104_000]],
  [1280, 720, 30, [20_000_000]],
  [3840, 2160, 60, [120_000_000, 60_000_000, 35_000_000]],
])(
  'the stream in between is tried at lower bit rates: %i×%i at %i fps',
  async (width, height, fps, rates) => {
    const asked = hardware(() => false);
    expect(await _makePosredniEncoder(width, height, fps)).toBeNull();
    expect(asked.map(({ bitrate }) => bitrate)).toEqual(rates.flatMap((rate) => H264_CODECS.map(() => rate)));
  },
);
