import { expect, test } from 'vitest';
import type { MediaInfo } from '../../common/bridge';
import { codecName, hasForeignSound, _needsTranscode } from './playable';

const film = (facts: Partial<MediaInfo>): MediaInfo =>
  ({
    hasVideo: true,
    codec: 'h264',
    audioCodec: '',
    pixFmt: 'yuv420p',
    colorTransfer: '',
    ...facts,
  }) as MediaInfo;

test.each<[Partial<MediaInfo>, string]>([
  [{ codec: 'hevc' }, 'HEVC'],
  [{ codec: 'vp9', pixFmt: 'yuv420p10le' }, 'VP9 10-bit'],
  [{ codec: 'hevc', pixFmt: 'p010', colorTransfer: 'smpte2084' }, 'HEVC 10-bit HDR'],
  [{ colorTransfer: 'ARIB-STD-B67' }, 'H264 HDR'],
  [{ pixFmt: 'gbrp' }, 'H264'],
])('a film with %j is converted, as "%s"', (facts, name) => {
  expect(_needsTranscode(film(facts))).toBe(true);
  expect(codecName(film(facts))).toBe(name);
});

test('what the window plays is left alone', () => {
  expect(_needsTranscode(film({ codec: '', pixFmt: '' }))).toBe(false);
  expect(_needsTranscode(film({ colorTransfer: 'bt709' }))).toBe(false);
  expect(_needsTranscode(film({ hasVideo: false, codec: 'alac' }))).toBe(false);
  for (const audioCodec of ['', 'aac', 'opus', 'pcm_s24le'])
    expect(hasForeignSound(film({ audioCodec })), audioCodec).toBe(false);
});

test('a film with a sound that stays silent in the window is converted for its sound', () => {
  const camcorder = film({ audioCodec: 'ac3' });
  expect(hasForeignSound(camcorder)).toBe(true);
  expect(codecName(camcorder)).toBe('AC3');
});
