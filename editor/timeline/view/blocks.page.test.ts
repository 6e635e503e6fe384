/*
 * Runs the real timeline in a browser page: each test puts a clip into the model, lets it be
 * drawn, sends pointer or key events and then reads both the model and the page. The scale starts
 * at 40 pixels a second, so the usual clip of 5 seconds is 200 pixels wide, and the expected
 * positions and times follow from that. Parts of a block may be drawn after render() returns,
 * which is why most checks wait for drawn() first.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../styles/editor.css';
import { redraw } from '../../base/redraw';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { blockKinds } from '../kinds';
import { clipLabel, renameClip } from '../menus/rename';
import layout from '../timeline.html?raw';
import { Timeline } from '../timeline';
import { timeToX } from './scale';

/**
 * The waveform holds one value a second for 300 seconds, all equal to peak, so the expected height
 * of a bar is the same wherever it is measured.
 */
const film = (peak = 0.6): MediaItem => ({
  id: 'film',
  path: '/film.mp4',
  name: 'film.mp4',
  type: 'video',
  duration: 300,
  width: 1920,
  height: 1080,
  fps: 30,
  hasAudio: true,
  url: '',
  thumb: null,
  waveform: new Float32Array(300).fill(peak),
  waveformRate: 1,
});

let track: TimelineTrack;

/** One clip on the first video track, alone in the project. */
function show(change: Partial<Clip> = {}, media = film()): Clip {
  // The media list is set before rendering because the block looks up its clip's media there. The
  // clip is put on the track without S.edit, so showing it adds no undo step and the tests can
  // count from zero.
  S.media = [media];
  const clip = Object.assign(S.makeClip(media, 0, 5), change);
  track.clips = [clip];
  Timeline.render();
  return clip;
}

/** What was asked to be drawn is drawn. */
const drawn = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

/**
 * The block is looked up anew on each call, since a redraw may have replaced the element. Keep the
 * function, not its result, across a redraw.
 */
const block = (): HTMLElement => document.querySelector<HTMLElement>('.clip')!;
const part = (selector: string): HTMLElement => block().querySelector<HTMLElement>(selector)!;
const control = (name: string): HTMLElement => part(`[data-control="${name}"]`);
const label = (): string | null => part('.clip-label').textContent;
const wave = (): SVGElement => block().querySelector<SVGElement>('.clip-wave')!;

/**
 * The main button counts as held unless init says otherwise; release() therefore passes buttons:
 * 0.
 */
const mouse = (type: string, target: EventTarget, init: PointerEventInit = {}): boolean =>
  target.dispatchEvent(new PointerEvent(type, { bubbles: true, cancelable: true, buttons: 1, ...init }));
/**
 * Moves go to the window, not to the block, so a gesture goes on after the pointer has left the
 * block or the block has been replaced.
 */
const moveTo = (clientX: number, clientY: number): boolean =>
  mouse('pointermove', window, { clientX, clientY });
const release = (): boolean => mouse('pointerup', window, { buttons: 0 });

// The layout must be in the page before init() and the scale set before anything is measured.
// Clearing the listeners drops those of the test before, and the track is looked up only after
// newProject() has made the new project.
beforeEach(async () => {
  document.body.innerHTML = layout;
  document.getElementById('tlScroll')!.style.height = '600px';
  S._listeners = {};
  S.newProject();
  track = S.project.tracks.find(({ type }) => type === 'video')!;
  Timeline.pxPerSec = 40;
  Timeline.init();
  await drawn();
});

test('the shortest clip can be seen, and names from files are no markup', async () => {
  // 0.05 s would be 2 pixels wide; placeBlock widens it to 6.
  show({ duration: 0.05 });
  expect(block().getBoundingClientRect().width).toBe(6);
  show({ name: ' <b>A</b> ', freeze: true });
  await drawn();
  expect([label(), clipLabel(track.clips[0])]).toEqual(['❄ <b>A</b>', '<b>A</b>']);
});

test.each([
  ['slide-left', 'Transition: Slide left'],
  ['from-a-later-version', 'Transition: '],
])('the sign of a transition names %s', async (type, title) => {
  // The type is set after show() has rendered, so a second render is needed to bring the sign. An
  // unknown type still gets its sign, with only the prefix as title.
  const clip = show();
  clip.transition.type = type;
  Timeline.render();
  await drawn();
  expect(part('.clip-transition').title).toBe(title);
});

test('what can be dragged on a block depends on what is heard and seen of the clip', async () => {
  const names = async (change: Partial<Clip>): Promise<string> => {
    show(change);
    await drawn();
    return [...block().querySelectorAll<HTMLElement>('[data-control]')]
      .map((element) => element.dataset.control)
      .join(' ');
  };
  // The names come in the order of the elements in the block, where later ones lie on top.
  expect(await names({})).toBe('volume fadeIn fadeOut pictureIn pictureOut');
  expect(await names({ detached: true })).toBe('pictureIn pictureOut');
  expect(await names({ audioOnly: true })).toBe('volume fadeIn fadeOut');
});

test('the volume line: total movement counts, limits hold, one undo step for a gesture', async () => {
  const clip = show();
  await drawn();
  const height = block().clientHeight;
  // A press and release without a move must leave no undo step.
  mouse('pointerdown', control('volume'), { clientX: 50, clientY: 100 });
  release();
  expect(S._undo).toHaveLength(0);

  mouse('pointerdown', control('volume'), { clientX: 50, clientY: 100 });
  // The block's height stands for the whole range from 0 to 2, so a quarter of it downwards takes
  // 0.5 from the volume of 1.
  moveTo(50, 100 + height / 4);
  expect([clip.volume, label()]).toEqual([0.5, '🔊 50%']);
  // The picture of some clip has arrived.
  redraw('timeline');
  await drawn();
  // Measured from the press at 100, one full height up adds 2 to the starting 1, and the limit
  // cuts 3 to 2. The redraw just before must not end the gesture, and the label is read from the
  // block as it is now.
  moveTo(50, 100 - height);
  expect([clip.volume, label(), control('volume').style.top]).toEqual([2, '🔊 200%', '0%']);
  release();
  // After the release a move changes nothing, and the label shows the name again.
  moveTo(50, 300);
  await drawn();
  expect([clip.volume, label(), S._undo.length]).toEqual([2, 'film.mp4', 1]);
  S.undo();
  expect(S.findClip(clip.id)?.clip.volume).toBe(1);
});

test('a clip taken by its volume line is selected, and moves when the mouse goes to the side', async () => {
  const clip = show();
  await drawn();
  const { left, top } = control('volume').getBoundingClientRect();
  mouse('pointerdown', control('volume'), { clientX: left + 50, clientY: top });
  // 8 pixels sideways against 1 down decides for moving the clip. The next move is 80 pixels from
  // the press in all, which is 2 seconds, and its 3 pixels down leave the volume alone.
  moveTo(left + 58, top + 1);
  moveTo(left + 50 + timeToX(2), top + 3);
  release();
  expect(S.selection).toEqual([clip.id]);
  expect(clip).toMatchObject({ start: 2, volume: 1 });
});

test('a clip is trimmed by its edge at any height', async () => {
  for (const down of [7, 23, 40]) {
    const clip = show({ start: 2, in: 5 });
    await drawn();
    const { left, top } = block().getBoundingClientRect();
    const at = { clientX: left + 2, clientY: top + down };
    // elementFromPoint gives the part that really lies on top at this height, so a control that
    // covered the edge would make the test fail.
    mouse('pointerdown', document.elementFromPoint(at.clientX, at.clientY)!, at);
    moveTo(left + 10, top + down);
    // 40 pixels from the press are 1 second, which leaves 4 of the 5.
    moveTo(left + 2 + timeToX(1), top + down);
    release();
    expect(clip.duration).toBeCloseTo(4, 6);
  }
});

test('fades reach the middle of the clip at most', async () => {
  const clip = show();
  await drawn();
  mouse('pointerdown', control('fadeIn'), { clientX: 0, clientY: 0 });
  // 50 pixels are 1.25 seconds; the vertical movement doesn't count. The later move to 500 would
  // be 12.5 seconds and stops at 2.5, half of the clip.
  moveTo(50, 30);
  expect([clip.audio.fadeIn, label()]).toEqual([1.25, '⟋ fade in: 1.25 s']);
  expect(control('fadeIn').style.left).toBe('50px');
  moveTo(500, 30);
  release();
  await drawn();
  mouse('pointerdown', control('pictureOut'), { clientX: 200, clientY: 0 });
  // The handle at the end works the other way round: 40 pixels to the left make a fade of 1
  // second.
  moveTo(160, 0);
  release();
  expect([clip.audio.fadeIn, clip.videoFade.out]).toEqual([2.5, 1]);

  // Trimming leaves the fades as they are; their handles stay within reach, and the wave tells of those of the sound.
  clip.duration = 2;
  Timeline.render();
  // The clip is now 80 pixels wide and its fade of 2.5 seconds would put the handle at 100, so it
  // is held at 60. The fade of the sound has no badge because the wave shows it.
  expect([control('fadeIn').style.left, part('.clip-badges').textContent]).toEqual(['60px', '⟋vid']);
});

test('nothing moves on a locked track, nor after an undo during the gesture', async () => {
  track.locked = true;
  const clip = show();
  await drawn();
  mouse('pointerdown', control('volume'));
  moveTo(0, -20);
  release();
  expect(clip.volume).toBe(1);

  track.locked = false;
  // This gives the history one step for the undo during the gesture. At the end that step is the
  // only one to redo and there is none to undo, so the later move and the release have recorded
  // nothing.
  S.edit(() => (clip.name = 'Named'));
  await drawn();
  mouse('pointerdown', control('volume'));
  moveTo(0, 10);
  S.undo();
  await drawn();
  moveTo(0, -20);
  release();
  expect(S.findClip(clip.id)!.clip).toMatchObject({ volume: 1 });
  expect([S._undo.length, S._redo.length]).toEqual([0, 1]);
});

test('Escape takes back what is being dragged, and other keys wait for the release', async () => {
  const clip = show();
  await drawn();
  mouse('pointerdown', control('volume'));
  moveTo(0, -20);
  expect(clip.volume).toBeGreaterThan(1);
  const keys = vi.fn<() => void>();
  // The keys are sent to the body and would bubble up to this listener. It hears neither of them,
  // so the drag stops Delete as well as Escape.
  window.addEventListener('keydown', keys);
  for (const key of ['Delete', 'Escape']) {
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  }
  // After Escape the gesture is over, and this move must not bring the volume change back.
  moveTo(0, -30);
  release();
  expect([S.findClip(clip.id)!.clip.volume, S._undo.length, keys.mock.calls.length]).toEqual([1, 0, 0]);
  window.removeEventListener('keydown', keys);
});

test('a press on a keyframe goes there and selects the clip alone', async () => {
  const seek = vi.spyOn(Playback, 'seek').mockReturnValue();
  const clip = show({
    start: 2,
    kf: {
      x: [
        { t: 1, v: 0 },
        { t: 9, v: 0 },
      ],
    },
  });
  await drawn();
  S.select(['another']);
  // The keyframe at 9 seconds lies beyond the clip's 5 and gets no mark.
  expect(block().querySelectorAll('.clip-key')).toHaveLength(1);
  expect(part('.clip-key').title).toBe(
    'Keyframe 0:01 — click: set playhead • right-click / Alt+click: remove',
  );
  // The right button neither selects nor seeks: the one recorded call comes from the press after
  // it. That goes to 3, the clip's start of 2 plus the keyframe's 1.
  mouse('pointerdown', part('.clip-key'), { button: 2 });
  expect(S.selection).toEqual(['another']);
  mouse('pointerdown', part('.clip-key'));
  expect([S.selection, seek.mock.calls]).toEqual([[clip.id], [[3]]]);
  seek.mockRestore();
});

test('areas above the timeline bring the look of their own clips', async () => {
  const remove = vi.fn<() => void>();
  blockKinds.set('pwidget', {
    label: () => '⏱ Lap timer',
    fault: () => 'missing',
    moments: () => [{ t: 7, title: 'Lap', remove }],
    tab: 'pwidget',
  });
  show({ type: 'pwidget', mediaId: null });
  await drawn();
  expect([label(), part('.clip-badges').textContent]).toEqual(['⏱ Lap timer', '⚠ plugin missing']);
  expect(block().matches('.pwidget.missing')).toBe(true);
  // The moment at 7 seconds lies beyond the clip's end and is shown at 0:05, whereas a keyframe
  // out there is left out.
  expect(part('.clip-event').title).toBe('Lap — 0:05 · click = go to, right-click / Alt+click = remove');
  mouse('pointerdown', part('.clip-event'), { altKey: true });
  mouse('contextmenu', part('.clip-event'));
  expect(remove).toHaveBeenCalledTimes(2);
  // The kinds are shared by the whole module, so this one would otherwise stay for the tests that
  // follow.
  blockKinds.clear();
});

test('naming a clip in its block', async () => {
  const clip = show();
  const rename = async (text: string | null, key: string): Promise<string | undefined> => {
    renameClip(S.findClip(clip.id)!.clip);
    // With null the field is left as it opened, which tests confirming without a change; an empty
    // text clears it.
    if (text !== null) await userEvent.keyboard(`{Control>}a{/Control}{Delete}${text}`);
    await userEvent.keyboard(`{${key}}`);
    await drawn();
    expect(block().querySelector('input')).toBe(null);
    return S.findClip(clip.id)!.clip.name;
  };
  // Enter on the unchanged text stores no name, so the clip goes on following the name of its
  // file.
  expect(await rename(null, 'Enter')).toBe(undefined);
  expect(await rename('Lost', 'Escape')).toBe(undefined);
  expect(S._undo).toHaveLength(0);
  expect(await rename('  The sea ', 'Enter')).toBe('The sea');
  expect(label()).toBe('The sea');
  expect(await rename('', 'Enter')).toBe(undefined);
  // The two steps are giving the name and clearing it.
  expect([label(), S._undo.length]).toEqual(['film.mp4', 2]);

  const toasts = document.createElement('div');
  toasts.id = 'toast';
  document.body.append(toasts);
  track = S.findClip(clip.id)!.track;
  track.locked = true;
  renameClip(track.clips[0]);
  expect(block().querySelector('input')).toBe(null);
  expect(toasts.textContent).toContain('locked');
});

test('a redraw does not end the naming of a clip', async () => {
  const clip = show({ duration: 0.1 });
  renameClip(clip);
  await userEvent.keyboard('{Control>}a{/Control}New na');
  redraw('timeline');
  await drawn();
  // The block itself is only 6 pixels wide here, so the field has to reach beyond it.
  expect(part('input').getBoundingClientRect().width).toBeGreaterThanOrEqual(90);
  // Typing goes on without a new click, so the field must have kept its text, focus and caret
  // through the redraw. Leaving it stores the name in one step.
  await userEvent.keyboard('me');
  (document.activeElement as HTMLElement).blur();
  expect([clip.name, S._undo.length]).toEqual(['New name', 1]);
});

/** The height of a wave's bar, 0 where there is none of this kind. */
function bar(x: number, kind = '.wave-bars:not(.too-loud)'): number {
  const path = wave().querySelector(kind)?.getAttribute('d') ?? '';
  // Reads the length of the vertical stroke that starts at x.75 in the path; a path without such a
  // stroke gives 0.
  return Number(new RegExp(`M${x}\\.75 [\\d.]+v([\\d.]+)`).exec(path)?.[1] ?? 0);
}

test('a wave shows the loudness, and what is too loud in red', async () => {
  show();
  await drawn();
  expect([wave().clientWidth, wave().clientHeight]).toEqual([200, 26]);
  // 0.6 of the 26 pixels is 15.6. At volume 2 the peak would be 1.2, so the bar fills the height
  // and moves to the path for what is too loud.
  expect([bar(100), bar(100, '.too-loud')]).toEqual([15.6, 0]);
  show({ volume: 2 });
  await drawn();
  expect([bar(100), bar(100, '.too-loud')]).toEqual([0, 26]);
  // Short sounds have one too, where there is no room for a name.
  show({ duration: 0.5 });
  await drawn();
  // 20 pixels are enough for a wave but not for texts.
  expect([bar(10), block().querySelector('.clip-label')]).toEqual([15.6, null]);
  // A knock between two bars belongs to the first.
  show({}, { ...film(0), waveform: new Float32Array(500).fill(0.6, 103, 104), waveformRate: 100 });
  await drawn();
  // Value 103 at 100 a second is 1.03 seconds, or 41.2 pixels, between the bars at 40 and 42.
  // Silence still has a bar of 1 pixel.
  expect([38, 40, 42].map((x) => bar(x))).toEqual([1, 15.6, 1]);
});

test('a very wide wave is drawn around the view and follows it', async () => {
  show({ duration: 200 });
  await drawn();
  // 200 seconds at 40 pixels are still drawn in one piece; at 50 they would be 10000 pixels, and
  // only a part is drawn.
  expect([wave().clientWidth, wave().style.left]).toEqual([8000, '0px']);
  Timeline.pxPerSec = 50;
  Timeline.render();
  await drawn();
  const scroll = document.getElementById('tlScroll')!;
  const coversView = (): boolean => {
    const [view, drawing] = [scroll, wave()].map((element) => element.getBoundingClientRect());
    return drawing.left <= view.left && drawing.right >= view.left + scroll.clientWidth;
  };
  expect([wave().clientWidth < 8000, coversView()]).toEqual([true, true]);
  scroll.scrollLeft = 5000;
  // The scroll event comes later than the assignment, hence the waiting.
  await vi.waitFor(() => expect(coversView()).toBe(true));
  // It is drawn, not only in its place.
  expect(bar(200)).toBe(15.6);
});

test('the waves that are there stay when something else is redrawn', async () => {
  const clip = show();
  await drawn();
  const before = wave();
  redraw('timeline');
  await drawn();
  // toBe compares the element itself, so an equal wave drawn anew would fail.
  expect(wave()).toBe(before);
  clip.audio.gain = 0.01;
  redraw('timeline');
  await drawn();
  // The lower gain must bring a new wave: 0.6 * 0.01 * 26 is about 0.16, raised to the least
  // height of 1.
  expect(bar(100)).toBe(1);
});
