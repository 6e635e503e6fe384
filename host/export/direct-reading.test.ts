/*
 * Gives seqWprostDecyzja one made-up film beginning per row and compares both verdict and reason,
 * without reading a file.
 */
import { expect, test } from 'vitest';
import type { ProbedStream } from '../ffmpeg/first-packets';
import { seqWprostDecyzja } from './direct-reading';

const camera = { codec_name: 'h264', pix_fmt: 'yuv420p', has_b_frames: 2, field_order: 'progressive' };
const MP4 = 'mov,mp4,m4a,3gp,3g2,mj2';
/** Keyframes are those with a "K". */
const packets = (text: string) =>
  text.split(' ').map((packet) => ({ pts: Number.parseInt(packet, 10), key: packet.endsWith('K') }));
/**
 * In decoding order: 3 comes before 1 and 2, yet nothing after 4K is shown before 4, which is what
 * makes it closed.
 */
const CLOSED = packets('0K 3 1 2 4K 6 5');

// A row overrides fields of the camera's stream, and an empty packet text stands for CLOSED. An
// undefined field replaces the camera's value too, so the function's own default applies. "NK 1 N"
// leaves a single finite pts, too few to judge. In "1 0 5K 7 6" no keyframe precedes 1 and 0, so
// they are compared with -Infinity and pass.
test.each<[ProbedStream, string, string, boolean, string]>([
  [{ codec_name: 'hevc' }, MP4, '', false, 'kodek hevc'],
  [{ codec_name: undefined }, MP4, '', false, 'kodek ?'],
  [{ pix_fmt: 'yuv420p10le' }, MP4, '', false, 'format pikseli yuv420p10le'],
  [{ has_b_frames: 0 }, 'mpegts', '', true, 'bez B-klatek'],
  [{}, 'mpegts', '', false, 'B-klatki w kontenerze mpegts'],
  [{}, '', '', false, 'B-klatki w kontenerze ?'],
  [{ field_order: 'tt' }, MP4, '', false, 'obraz z przeplotem (tt)'],
  [{ field_order: undefined }, MP4, '', true, 'B-klatki, zamknięty GOP'],
  [{}, MP4, 'NK 1 N', false, 'za mało pakietów do sprawdzenia GOP'],
  [{}, MP4, '1 2 3', false, 'za mało pakietów do sprawdzenia GOP'],
  [{}, MP4, '0K 3 1 2 6K 4 5', false, 'otwarty GOP (klatka 4 przed kluczową 6)'],
  [{}, MP4, '1 0 5K 7 6', true, 'B-klatki, zamknięty GOP'],
])('%j in %s with packets "%s"', (stream, container, gop, ok, powod) =>
  expect(
    seqWprostDecyzja({
      stream: { ...camera, ...stream },
      container,
      packets: gop ? packets(gop) : CLOSED,
    }),
  ).toEqual({ ok, powod }),
);
