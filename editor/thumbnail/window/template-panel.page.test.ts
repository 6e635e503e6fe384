import { expect, test } from 'vitest';
import { S } from '../../model/s';
import '../../styles/editor.css';
import page from '../thumbnail.html?raw';
import { Thumb } from '../thumbnail';
import { open, showTab } from './window';

test('the templates stay under the mouse while their colours appear above them', async () => {
  document.body.innerHTML = `${page}<button id="btnThumbnail"></button><div id="toast"></div>`;
  S.newProject();
  Thumb.init();
  await open();
  showTab('tpl');
  // The window grows while it opens.
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  const first = (): HTMLElement => document.querySelector<HTMLElement>('.thumb-tpl')!;
  const { top } = first().getBoundingClientRect();
  first().click();
  expect(document.getElementById('thumbColors')!.hidden).toBe(false);
  expect(first().getBoundingClientRect().top).toBeCloseTo(top, 0);
});
