import { beforeEach, expect, test } from 'vitest';
import '../styles/editor.css';
import { S } from '../model/s';
import layout from './timeline.html?raw';
import { Timeline } from './timeline';

const find = (id: string): HTMLElement => document.getElementById(id)!;
const scroll = (): HTMLElement => find('tlScroll');
const ruler = (): (string | null)[] =>
  [...document.querySelectorAll('.tick.major')].map((mark) => mark.textContent);

beforeEach(() => {
  document.body.innerHTML = layout;
  S._listeners = {};
  S.newProject();
  S.project.tracks[1].clips = [S.makeClip(null, 0, 3600)];
  Timeline.pxPerSec = 40;
  Timeline.init();
  Timeline.render();
});

test('the ruler labels what is in view, at any zoom and place', async () => {
  expect(ruler().slice(0, 4)).toEqual(['00:00', '00:02', '00:04', '00:06']);
  Timeline.setZoom(350);
  scroll().scrollLeft = 0;
  await new Promise(requestAnimationFrame);
  expect(ruler().slice(0, 5)).toEqual(['00:00', '00:00.3', '00:00.5', '00:00.8', '00:01']);
  scroll().scrollLeft = Timeline.timeToX(3000);
  await new Promise(requestAnimationFrame);
  expect(ruler()).toContain('50:01.5');
  expect(ruler().length).toBeLessThan(100);
});

test('zooming with the wheel keeps the time under the mouse, and stays within the limits', () => {
  const wheel = (deltaY: number): void => {
    const clientX = scroll().getBoundingClientRect().left + 200;
    scroll().dispatchEvent(new WheelEvent('wheel', { clientX, deltaY, ctrlKey: true }));
  };
  const underMouse = (): number => Timeline.xToTimeRaw(scroll().scrollLeft + 200);
  scroll().scrollLeft = Timeline.timeToX(1000);
  const time = underMouse();
  wheel(-1);
  expect([Timeline.pxPerSec, find('zoomVal').textContent]).toEqual([40 * 1.18, '47']);
  expect(underMouse()).toBeCloseTo(time, 1);
  find('btnZoomIn').click();
  expect(Timeline.pxPerSec).toBe(61);
  for (let i = 0; i < 30; i++) wheel(-1);
  expect(Timeline.pxPerSec).toBe(350);
  for (let i = 0; i < 60; i++) wheel(1);
  find('btnZoomOut').click();
  expect(Timeline.pxPerSec).toBe(1);
});

test('the buttons of a header switch its track without an undo step', async () => {
  const track = S.project.tracks.at(-1)!;
  track.name = '<b>Music</b>';
  Timeline.render();
  const head = (): HTMLElement => document.querySelector(`.track-head[data-track="${track.id}"]`)!;
  const buttons = (): HTMLElement[] => [...head().querySelectorAll('button')];
  expect(head().textContent).toBe('<b>Music</b>');
  expect(buttons()).toHaveLength(2);
  buttons()[0].click();
  buttons()[1].click();
  await Promise.resolve();
  expect(track).toMatchObject({ locked: true, hidden: false, muted: true });
  expect(buttons().map((button) => button.classList.contains('on'))).toEqual([true, true]);
  expect(S._undo).toEqual([]);
});
