/*
 * Checks magnifying on a laid-out page, then the way from project points to surface pixels. Both
 * tests share the project, and the second puts a plain object in the canvas's place, so it has to
 * come last.
 */
import { expect, test } from 'vitest';
import '../../styles/editor.css';
import { S } from '../../model/s';
import { Preview } from '../preview';
import layout from './preview.html?raw';

const shown = () => [Preview.zoom, Preview.panX, Preview.panY];

test('the picture is magnified around the pointer, within reach, with as many pixels as are shown', () => {
  document.body.innerHTML = layout;
  document.getElementById('previewWrap')!.style.cssText =
    'flex: none; padding: 0; width: 960px; height: 540px';
  S.newProject();
  Preview.init();
  Preview.setZoom(2, 100, -50);
  // Doubling moves the pan by anchor × (1 − 2), which keeps the point under the pointer in place.
  expect(shown()).toEqual([2, -100, 50]);
  expect(Preview.canvas.width).toBe(1920);
  expect(Preview.canvas.getBoundingClientRect().width).toBe(1920);
  expect(document.getElementById('pvZoomVal')!.textContent).toBe('200%');
  Preview.setZoom(20);
  expect(Preview.zoom).toBe(8);
  expect(Preview.canvas.width).toBe(3840);
  Preview.panX = -99_999;
  Preview._applyZoom();
  // The pan reaches half the magnified pane: 960 × 8 / 2 = 3840.
  expect(Preview.panX).toBe(-3840);
  Preview.setZoom(0.5, 100, 100);
  expect(shown()).toEqual([1, 0, 0]);
  expect(Preview.canvas.style.transform).toBe('');
});

test('a project point is found among the pixels that are there', () => {
  Object.assign(Preview, { canvas: { width: 960, height: 540 } });
  expect(Preview._toCanvasPx({ x: 100, y: 50 })).toEqual({ x: 50, y: 25 });
  // Points outside the picture land on its edge pixels, the last row being 539.
  expect(Preview._toCanvasPx({ x: -9, y: 9999 })).toEqual({ x: 0, y: 539 });
});
