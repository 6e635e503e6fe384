import { expect, test, vi } from 'vitest';
import { onRedraw } from '../base/redraw';
import { S } from './s';

test('a listener may take itself out while the event goes round', () => {
  const heard: number[] = [];
  const once = (): void => {
    heard.push(1);
    S._listeners.change = S._listeners.change!.filter((f) => f !== once);
  };
  S.on('change', once);
  S.on('change', () => heard.push(2));
  S.emit('change');
  S.emit('change');
  expect(heard).toEqual([1, 2, 2]);
});

test('what an event changes is drawn, whatever a listener makes of it', async () => {
  const draw = vi.fn<() => void>();
  onRedraw('timeline', draw);
  S._listeners = {};
  S.on('change', () => {
    throw new Error('panel');
  });
  expect(() => S.emit('change')).toThrow('panel');
  await Promise.resolve();
  expect(draw).toHaveBeenCalledOnce();
});
