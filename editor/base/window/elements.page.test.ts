import { expect, test } from 'vitest';
import { el, esc } from './elements';

test('escaped texts stand in markup as they were written', () => {
  const text = `<img src=x onerror="alert('1')"> & "co"`;
  const element = el('p', 'note', `<b title="${esc(text)}">${esc(text)}</b>`);
  expect(element.textContent).toBe(text);
  expect(element.querySelector('b')!.title).toBe(text);
  expect(element.querySelector('img')).toBeNull();
});
