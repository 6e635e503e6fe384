import { expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { _trimDecoders } from './live-decoders';
import { state } from '../state';

test('of more than six players the one that was not needed for a second goes', () => {
  S.newProject();
  vi.spyOn(Playback, '_drop').mockImplementation((id) => void Playback._elements.delete(id));
  for (let i = 0; i < 8; i++) {
    Playback._elements.set(`clip ${i}`, { video: i ? {} : null } as never);
    state._lru.set(`clip ${i}`, 60 - i);
  }
  _trimDecoders(82);
  expect(Playback._elements.size).toBe(8);
  _trimDecoders(85);
  expect([...Playback._elements.keys()]).not.toContain('clip 7');
  expect(Playback._elements.size).toBe(7);
});
