import { expect, test } from 'vitest';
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
