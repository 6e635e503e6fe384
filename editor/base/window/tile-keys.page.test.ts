import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { initTileKeys } from './tile-keys';

test('a grid of tiles is one stop, with arrows inside', async () => {
  const tile = (n: number): string =>
    `<div class="tile" style="width: 100px"><button id="use${n}">${n}</button><button id="star${n}">☆</button></div>`;
  document.body.innerHTML = `<button id="before">A</button>
    <div style="display: flex; flex-wrap: wrap; width: 320px">${[1, 2, 3, 4, 5].map(tile).join('')}</div>
    <button id="after">B</button>`;
  initTileKeys();
  document.getElementById('before')!.focus();
  const visited: string[] = [];
  const back = '{Shift>}{Tab}{/Shift}';
  const keys = '{Tab} {ArrowRight} {ArrowDown} {ArrowDown} {Tab} {ArrowUp} {Tab}'.split(' ');
  for (const key of keys.concat(back, back, back)) {
    await userEvent.keyboard(key);
    visited.push(document.activeElement!.id);
  }
  expect(visited.join(' ')).toBe('use1 use2 use5 use5 star5 star2 after star5 use5 before');
});
