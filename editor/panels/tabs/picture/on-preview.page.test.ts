/*
 * Checks how the panel's controls work together with the modes of the preview: picking a key
 * colour and shaping a mask. A real preview of fixed size is put on the page once, with its
 * drawing replaced, and then the controls are used as a user would.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { mouse } from '../../../../tests/page/on-picture';
import { control, drag, drawn, find, newClips, openPanel, press, show } from '../../../../tests/page/panel';
import { Canvas } from '../../../canvas/canvas';
import { S } from '../../../model/s';
import { Playback } from '../../../playback/playback';
import { Preview } from '../../../preview/preview';
import preview from '../../../preview/view/preview.html?raw';

// Every frame is one flat green, so the picked colour is known beforehand and doesn't depend on a
// decoded video.
vi.spyOn(Playback, 'renderNow').mockImplementation(() => {
  Preview.ctx.fillStyle = '#20c040';
  Preview.ctx.fillRect(0, 0, 9999, 9999);
});

beforeAll(() => {
  S.newProject();
  openPanel();
  document.body.insertAdjacentHTML('beforeend', preview);
  find('#previewWrap').style.cssText = 'flex: none; padding: 0; width: 960px; height: 540px';
  Preview.init();
  Canvas.initGizmo();
});

test('who changes the key by hand while a colour is picked keeps the colour under the mouse, in one step', async () => {
  const [clip, , other] = await newClips();
  await show('video', clip, other);
  const before = { ...clip.chroma };
  press('🎯 Pick color from preview');
  mouse('pointermove', [960, 540]);
  drag(control('Tolerance'), 0.2, 0.3);
  expect(clip.chroma).toMatchObject({ enabled: true, color: '#20c040', similarity: 0.3 });
  // The other selected clip gets the new tolerance, but neither the colour nor the switched-on
  // key.
  expect(other.chroma).toEqual({ ...before, similarity: 0.3 });
  // False from `exitModes` shows that the pick had already ended. Colour and tolerance share one
  // undo step.
  expect([Canvas.exitModes(), S._undo.length]).toEqual([false, 1]);
  S.undo();
  expect(S.findClip(clip.id)!.clip.chroma).toEqual(before);
});

test('a new mask is shaped on the preview at once, until it is taken away', async () => {
  const [clip] = await newClips();
  await show('video', clip);
  const choose = async (type: string) => {
    const list = control<HTMLSelectElement>('Mask type');
    list.value = type;
    list.dispatchEvent(new Event('change', { bubbles: true }));
    await drawn();
    // The hint is visible only while a mode is active on the preview, so it tells whether shaping
    // has begun.
    return !find('#pickHint').hidden;
  };
  expect([await choose('circle'), await choose('brush'), await choose('star'), await choose('none')]).toEqual(
    [true, false, true, false],
  );
  // One step for each of the four choices; opening the shape on the preview adds none.
  expect(S._undo).toHaveLength(4);
});
