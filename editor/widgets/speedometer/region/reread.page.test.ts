import { afterEach, expect, test, vi } from 'vitest';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { _splitClipAt } from '../../../timeline/cutting/cut';
import { makeTextData } from '../../core/record';
import { newReading } from './region';
import { _scheduleReread } from './reread';

const analyze = vi.hoisted(() => vi.fn<(clip: Clip) => Promise<boolean>>(async () => true));
vi.mock('../reading/analyze', () => ({ analyze }));

afterEach(() => void vi.useRealTimers());

test('a speedometer that is cut before its film is read again has it read for both pieces', async () => {
  vi.useFakeTimers();
  S.newProject();
  S.media = [{ id: 'film', type: 'video', duration: 60, path: 'film.mp4' } as MediaItem];
  const text = makeTextData('speedo');
  const read = newReading({ mediaId: 'film', variant: '' }, { x: 0.1, y: 0.1, w: 0.2, h: 0.1, rot: 0 });
  text.widget.read = { ...read, dirty: [[0, 10]] };
  const clip = { ...S.makeClip(null, 0, 10), text };
  const track = { ...S.makeTrack('text', ''), clips: [clip] };
  S.project.tracks = [track];
  _scheduleReread(clip);
  const right = _splitClipAt(clip, track, 4);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(analyze.mock.calls.map(([{ id }]) => id)).toEqual([clip.id, right.id]);
});
