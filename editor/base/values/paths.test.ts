import { expect, test } from 'vitest';
import { dirName, fileName, toFileURL } from './paths';

test.each([
  ['C:\\dir\\a.mp4', 'C:\\dir', 'a.mp4'],
  ['/films/trip/a.mp4', '/films/trip', 'a.mp4'],
  ['C:/dir\\a.mp4', 'C:/dir', 'a.mp4'],
  ['/films/a\\b.mp4', '/films', 'a\\b.mp4'],
  ['/a.mp4', '', 'a.mp4'],
  ['a.mp4', '', 'a.mp4'],
])('%s lies in "%s" and is called %s', (path, folder, name) => {
  expect(dirName(path)).toBe(folder);
  expect(fileName(path)).toBe(name);
});

test('the address of a file leads back to its very path', () => {
  const path = '/films/Wyjazd #3 & 100%?/a+b ą.mp4';
  const url = new URL(toFileURL(path), 'http://127.0.0.1:1/app/');
  expect(url.pathname).toBe('/media');
  expect(url.searchParams.get('p')).toBe(path);
});
