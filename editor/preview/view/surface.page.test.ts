/*
 * Lays out the real preview page in a pane of fixed size and checks the surface's pixels against
 * the shown size, the export's size and a hidden pane.
 */
import { expect, test, vi } from 'vitest';
import '../../styles/editor.css';
import { S } from '../../model/s';
import { Preview } from '../preview';
import layout from './preview.html?raw';
import { displaySize } from './surface';

test('the surface has the pixels that are shown, at most those that are exported', () => {
  document.body.innerHTML = layout;
  const pane = document.getElementById('previewWrap')!;
  pane.style.cssText = 'flex: none; padding: 10px; width: 1020px; height: 620px';
  S.newProject();
  Preview.init();
  const surface = (): number[] => [Preview.canvas.width, Preview.canvas.height];
  expect(Preview.targetSize()).toEqual({ w: 3840, h: 2160 });
  expect(displaySize()).toEqual({ w: 1000, h: 562 });
  // Half pixels differ on purpose here: 562.5 is rounded down for the shown size and up for the
  // surface.
  expect(surface()).toEqual([1000, 563]);
  expect(Math.round(Preview.canvas.getBoundingClientRect().width)).toBe(1000);

  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(3);
  Object.assign(S.project, { ratio: '9:16', res: 720 });
  Preview.resize();
  // 337 shown pixels times 3 are more than the export's 720, which therefore sets the limit.
  expect(surface()).toEqual([720, 1280]);

  pane.hidden = true;
  S.project.ratio = '1:1';
  Preview.resize();
  expect(displaySize()).toEqual({ w: 0, h: 0 });
  expect(surface()).toEqual([720, 1280]);
});
