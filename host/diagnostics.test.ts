/*
 * Checks how ffmpeg's encoder list is read, and that the answer about a missing ffmpeg is kept.
 */
import { expect, test, vi } from 'vitest';
import { encodersInList } from './diagnostics';

test("ffmpeg's own AAC encoder is told from its relatives", () => {
  // The lines hold near misses: "h264_mf_old" must not count as "h264_mf", nor the "aac" in a
  // description as an encoder.
  const list = (line: string) => ` V....D libsvtav1  SVT-AV1\n V..... h264_mf_old  H264\n${line}`;
  const others = { h264mf: false, svtav1: true };
  expect(encodersInList(list(' A....D aac_mf   AAC via MediaFoundation (codec aac)'))).toEqual({
    ...others,
    aacmf: true,
    aacNative: false,
    zamiast: {},
  });
  expect(encodersInList(list(' A....D aac     AAC\n V....D libx264  H.264'))).toEqual({
    ...others,
    aacmf: false,
    aacNative: true,
    zamiast: { h264_mf: 'libx264', aac_mf: 'aac' },
  });
});

test('ffmpeg is asked once, and a missing one is no failure of the report', async () => {
  const toolPath = vi.fn(() => null as string | null);
  vi.doMock('../desktop/find-program', () => ({ toolPath }));
  // The fresh import must follow the mock and the reset, since the module imported above already
  // holds the real `toolPath`.
  vi.resetModules();
  const { diagFfmpeg } = await import('./diagnostics');
  const missing = {
    sciezka: '',
    wersja: '',
    h264mf: false,
    svtav1: false,
    blad: 'nie znaleziono binarki',
  };
  expect(await diagFfmpeg()).toEqual(missing);
  toolPath.mockReturnValue('/usr/bin/ffmpeg');
  expect(await diagFfmpeg()).toEqual(missing);
});
