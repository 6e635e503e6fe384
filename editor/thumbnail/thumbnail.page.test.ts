/*
 * Drives the thumbnail editor in a real browser page, through its controls and events as well as
 * by direct calls, and measures what comes out. One page and one Thumb object serve all tests: the
 * page is built once, and most of the editor's state is reset before each test. The background is
 * not part of that reset, so a test that sets it has to clear it or live with what an earlier one
 * left. Many tests measure letters, which is why the fonts are loaded before anything else runs.
 * The later tests run through the whole list of templates, so a new template is checked without
 * further code.
 */
import wide from '@fontsource/unbounded/files/unbounded-latin-800-normal.woff2';
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { zx } from '../base/bridge';
import { S } from '../model/s';
import { TextClips } from '../text/text-clips';
import { add, copySel, pasteClip } from './document/elements';
import { _restore, _snap, checkpoint, redo, undo } from './document/history';
import { loadImage } from './document/pictures';
import { setFormat } from './document/switch-format';
import type { ThumbElement } from './document/types';
import { _bbox, _hit, isGround } from './drawing/boxes';
import { streak } from './drawing/lines';
import page from './thumbnail.html?raw';
import { applyTemplate } from './templates/apply';
import { _refit, lookOf, type Worded } from './templates/fit';
import { TEMPLATES } from './templates/list';
import { Thumb } from './thumbnail';
import { _dataUrlBytes, save } from './window/save';
import { open, showTab } from './window/window';

const find = <T extends HTMLElement>(id: string): T => document.getElementById(id) as T;

// The order counts: init needs the markup in the document, and the fonts have to be ready before
// any text is measured. The button and the toast are added by hand beside the editor's own page.
beforeAll(async () => {
  document.body.innerHTML = `${page}<button id="btnThumbnail"></button><div id="toast"></div>`;
  await TextClips.loadBundledFonts();
  Thumb.init();
});

// Clears elements, selection, template and both history stacks, then returns to the wide format.
// The background fields bg, bgSource and bgOff are left alone.
beforeEach(() => {
  S.newProject();
  Object.assign(Thumb, { elements: [], sel: -1, tpl: null, _hist: [], _redo: [], _histKey: undefined });
  Thumb._userPickedFormat = false;
  setFormat('yt', true);
  find<HTMLTextAreaElement>('thumbText').value = '';
});

/**
 * By default a red bar around the middle of the wide picture, covering x 440 to 840 and y 310 to
 * 410. Tests pass just the fields they care about.
 */
const rect = (more: Partial<ThumbElement> = {}): ThumbElement =>
  ({
    type: 'rect',
    x: 640,
    y: 360,
    w: 400,
    h: 100,
    scale: 1,
    rotate: 0,
    color: '#ff0000',
    lineW: 0,
    fill: '#ff0000',
    ...more,
  }) as ThumbElement;

const places = (): number[][] => Thumb.elements.map(({ x, y }) => [x, y]);

test('an element is hit within its turned box, and a frame around the whole picture at its edge', () => {
  Thumb.elements = [rect({ rotate: 90 })];
  // Turned by 90 degrees the bar covers x 590 to 690 and y 160 to 560. The first point is inside
  // only because of the turn; the second would be inside without it.
  expect([_hit(640, 540), _hit(820, 360)]).toEqual([0, -1]);
  const frame = { type: 'frame', w: 1280, h: 720, color: '#fff', lineW: 14 } as Partial<ThumbElement>;
  Thumb.elements.push(rect(frame));
  // The frame lies on top and spans the whole picture, yet the first two answers stay the same. It
  // is hit 10 px from the right edge, within its line of 14.
  expect([_hit(640, 540), _hit(820, 360), _hit(1270, 360)]).toEqual([0, -1, 1]);
});

test('who points between the words of a template means the photo', () => {
  const isPhoto = (id: string, x: number, y: number): boolean => {
    const template = TEMPLATES.find((one) => one.id === id)!;
    applyTemplate(template, true);
    return isGround(Thumb.elements[_hit(x, y)]);
  };
  expect(isPhoto('wow-review', 740, 600)).toBe(true);
  setFormat('short', true);
  // The point is well inside the sight, whose box runs from 650 to 1550, but above the words, so
  // the large decoration must count as ground too.
  expect(isPhoto('moto-hud', 540, 800)).toBe(true);
});

test('after a drag of the background the wheel enlarges it, and no element', async () => {
  const ground = rect({
    type: 'scrim',
    w: 1280,
    h: 720,
    dir: 'top',
    from: 0,
    to: 1,
  });
  // The source is 720 px wider than the picture and just as high, so at first there is room to
  // shift it sideways.
  Object.assign(Thumb, { elements: [ground], bgSource: new OffscreenCanvas(2000, 720) });
  showTab('bg');
  const { left, top } = Thumb.canvas.getBoundingClientRect();
  // Positions are given relative to the canvas and turned into window coordinates. No button is
  // held on release, as with a real mouse.
  const at = (type: string, x: number): boolean => {
    const place = { clientX: left + x, clientY: top + 99, buttons: type === 'pointerup' ? 0 : 1 };
    return Thumb.canvas.dispatchEvent(new PointerEvent(type, { ...place, bubbles: true }));
  };
  const wheel = (): boolean => Thumb.canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: -100 }));
  at('pointerdown', 100);
  // Two pixels are still a click: the scrim gets selected and the background stays. The 50 px
  // further down are a drag, which shifts the background and drops the selection.
  at('pointermove', 102);
  at('pointerup', 102);
  expect([Thumb.sel, Thumb.bgOff.x]).toEqual([0, 0]);
  wheel();
  at('pointerdown', 100);
  at('pointermove', 150);
  at('pointerup', 150);
  wheel();
  expect([Thumb.sel, Thumb.elements]).toEqual([-1, [ground]]);
  expect(Thumb.bgOff.x).toBeLessThan(0);
  // Both turns of the wheel went to the background, 1.08 * 1.08 = 1.1664, including the first one,
  // when the scrim was selected.
  expect(Thumb.bgOff.zoom).toBeCloseTo(1.08 ** 2);
  // Done here because the reset before each test does not touch the background.
  Object.assign(Thumb, { bgSource: null, bg: null, bgOff: { x: 0, y: 0, zoom: 1 } });
});

test('a choice from a list is one step, which the keyboard takes back while the list has it', () => {
  const list = find<HTMLSelectElement>('thumbVignette');
  find('thumbModal').classList.add('open');
  list.focus();
  // The loop assigns each value straight to the list, so every pass is one choice followed by its
  // change event.
  for (list.value of ['0', '0.75']) list.dispatchEvent(new Event('change'));
  const press = (key: string): boolean =>
    Thumb.handleKey(new KeyboardEvent('keydown', { key, ctrlKey: true }));
  expect([press('z'), list.value, press('c')]).toEqual([true, '0', false]);
  // Two choices take two steps back, first to 0 and then to the starting 0.45. The final undo
  // finds nothing, so neither choice left an extra step.
  expect([press('z'), list.value, undo()]).toEqual([true, '0.45', false]);
});

test('streaks are the same in every drawing', () => {
  const element = { ...rect(), type: 'speed', w: 1280, h: 720, seed: 3 } as ThumbElement<'speed'>;
  const { x, y, length, thick } = streak(element, 0);
  // Pins the first streak for seed 3. Any change in how the seed is used, or in the order of the
  // random draws, shows up here; rounding hides tiny differences in arithmetic.
  expect([y, x, length, thick].map((n) => Number(n.toFixed(2)))).toEqual([22.93, 3.28, 359.08, 1.01]);
});

test('a gesture is one step to undo, and the last eighty are kept', () => {
  vi.useFakeTimers({ now: 0 });
  // Each call comes 1400 ms after the one before and joins it, though the last is 2800 ms after
  // the first. The time therefore counts from the latest call, so a slow gesture stays whole.
  for (const now of [0, 1400, 2800]) {
    vi.setSystemTime(now);
    checkpoint('a');
  }
  expect(Thumb._hist).toHaveLength(1);
  // This is 1500 ms after the last call, enough to begin a new step under the same key.
  vi.setSystemTime(4300);
  checkpoint('a');
  expect(Thumb._hist).toHaveLength(2);
  vi.useRealTimers();
  for (let i = 0; i < 81; i++) add(rect({ x: i }));
  let steps = 0;
  while (undo()) steps++;
  // 81 additions with room for 80 steps: the oldest state is gone, so undoing everything leaves
  // the first bar standing.
  expect([steps, Thumb.elements.length, redo()]).toEqual([80, 1, true]);
});

test('copies go down a staircase, and an undo takes the last one', () => {
  add(rect({ x: 100, y: 100 }));
  copySel();
  for (let i = 0; i < 3; i++) pasteClip();
  // Each paste lands 28 px further right and down than the last, instead of on top of it.
  expect(places()).toEqual([100, 128, 156, 184].map((at) => [at, at]));
  undo();
  expect(places()).toHaveLength(3);
});

test('elements keep their size to the upright format and back, also what is pasted there', () => {
  add(rect({ x: 640, y: 360 }));
  copySel();
  setFormat('short');
  pasteClip();
  // Sizes follow the width of the picture: 400 * 1080 / 1280 = 337.5. The middle of one format
  // becomes the middle of the other, and the pasted copy takes the converted size, 24 px further
  // on.
  expect(Thumb.elements).toMatchObject([
    { x: 540, y: 960, w: 337.5 },
    { x: 564, y: 984, w: 337.5 },
  ]);
  setFormat('yt');
  expect(Thumb.elements[0]).toMatchObject({ x: 640, y: 360, w: 400 });
});

test('a new text shows the whole title', () => {
  const title = find<HTMLTextAreaElement>('thumbText');
  for (title.value of ['Trip', 'A\nlong road', 'How I crossed the whole of Europe on a bicycle in winter']) {
    find('thumbAddText').click();
    const text = Thumb.elements.at(-1) as ThumbElement<'text'>;
    expect(_bbox(text).w).toBeLessThan(1280);
    expect(text.y + _bbox(text).h / 2).toBeLessThan(720);
    // Wrapping may turn a space into a line break but must not drop or split a word, so the
    // comparison ignores which white space it is.
    expect(text.content.split(/\s/)).toEqual(title.value.split(/\s/));
  }
});

/** In the panel of the selected element. */
function enter(control: string, value: string): void {
  // Looked up again on each call, so a panel that was rebuilt in between is no problem. A select
  // answers to change, other fields to input.
  const field = document.querySelector<HTMLInputElement>(`#thumbSelBox ${control}`)!;
  field.value = value;
  field.dispatchEvent(new Event(field.matches('select') ? 'change' : 'input'));
}

test('words typed beside a new text look as if they had been its title, in each format', () => {
  const title = find<HTMLTextAreaElement>('thumbText');
  title.value = 'How I crossed the whole of Europe on a bicycle in winter';
  find('thumbAddText').click();
  const { content, size } = Thumb.elements[0] as ThumbElement<'text'>;
  const words = title.value;
  // With the title empty the second text starts from other words. Typing the long title into it
  // must give the same line breaks and size as starting with it.
  title.value = '';
  find('thumbAddText').click();
  enter('textarea', words);
  expect(Thumb.elements[1]).toMatchObject({ content, size });
  setFormat('short', true);
  enter('textarea', `${words}, alone`);
  expect(_bbox(Thumb.elements[1]).w).toBeLessThan(1080);
});

test('a wider font leaves the title in its place, and the old one brings its look back', async () => {
  const face = await new FontFace('Unbounded', `url(${wide})`, { weight: '100 900' }).load();
  document.fonts.add(face);
  // Removes the font even if the test fails, so later tests measure with the same set of fonts as
  // before.
  onTestFinished(() => void document.fonts.delete(face));
  find<HTMLTextAreaElement>('thumbText').value = 'How I crossed Europe on a bicycle';
  for (const template of TEMPLATES) {
    applyTemplate(template, true);
    Thumb.sel = Thumb.elements.findIndex(({ fit }) => fit);
    // The selection was set by hand, without the editor noticing. A round trip through a snapshot
    // brings up its panel and also shows that what the refit needs survives saving. The title is
    // read afterwards, from the restored list.
    _restore(_snap());
    const title = Thumb.elements[Thumb.sel] as Worded;
    const { content, size, font } = lookOf(title);
    const { h } = _bbox(title);
    enter('select', 'Unbounded');
    // The box may exceed the picture by less than 60 px, and the height by less than 30 percent,
    // whichever template it is.
    expect(_bbox(title).w - 60, template.id).toBeLessThan(1280);
    expect(_bbox(title).h, template.id).toBeLessThan(1.3 * h);
    enter('select', font!);
    expect(lookOf(title), template.id).toMatchObject({ content, size });
  }
});

test('the colour of a bar without an outline is that of its face', () => {
  add(rect({ color: '#000000', fill: '#ff0000' }));
  const [bar] = Thumb.elements as ThumbElement<'rect'>[];
  // With lineW 0 the outline is not seen, so the picker has to show the red face and not the black
  // stored as color. The change below must reach the face as well.
  expect(document.querySelector<HTMLInputElement>('#thumbSelBox [type=color]')!.value).toBe('#ff0000');
  enter('[type=color]', '#00ff00');
  expect(bar.fill).toBe('#00ff00');
});

test('a large photo can be made small', async () => {
  const photo = new OffscreenCanvas(6000, 3000);
  photo.getContext('2d');
  await Thumb.pasteImageBlob(await photo.convertToBlob());
  const size = document.querySelector<HTMLInputElement>('#thumbSelBox input[type=range]')!;
  const width = (): number => _bbox(Thumb.elements[0]).w;
  // The photo of 6000 px comes in at 512, which is 0.4 of the picture's width. The slider's own
  // minimum must then bring it below 100.
  expect(width()).toBeCloseTo(512);
  size.value = size.min;
  size.dispatchEvent(new InputEvent('input'));
  expect(width()).toBeLessThan(100);
});

test('a film that is chosen as a picture is refused before it is read', async () => {
  // The dialog is made to return a film once. The fetch spy shows that the path alone was enough
  // to refuse it.
  vi.spyOn(zx, 'openMedia').mockResolvedValueOnce(['/long.mp4']);
  const read = vi.spyOn(window, 'fetch');
  await loadImage(true);
  expect([read.mock.calls.length, find('toast').textContent]).toEqual([0, "Couldn't load the image"]);
});

test('opening for another kind of project keeps what was made, one undo away', async () => {
  add(rect());
  Thumb.tpl = TEMPLATES[0]!;
  // The wide project has become an upright one, so opening must change the format and compose
  // anew. A single undo has to bring back both the format and the bar.
  S.project.ratio = '9:16';
  await open();
  expect([Thumb.format, Thumb.elements.length > 1]).toEqual(['short', true]);
  undo();
  expect([Thumb.format, Thumb.elements]).toEqual(['yt', [rect()]]);
});

test('the frame that the creator opens with changes no tab and is no step to take back', async () => {
  Object.assign(Thumb, { bg: null, bgSource: null, _tab: null });
  S.project.tracks[1].clips = [S.makeClip(null, 0, 6)];
  // Not awaited yet: the next line looks at the state while the frame is still loading, when the
  // tab has to be chosen already.
  const opened = open();
  expect([Thumb.bgSource, Thumb._tab]).toEqual([null, 'tpl']);
  await opened;
  // The frame has arrived, and there is nothing to undo, so loading it left no step in the
  // history.
  expect([Thumb.bgSource !== null, undo()]).toEqual([true, false]);
});

test('every template has two compositions of its own', () => {
  // Each composition is reduced to the types and rounded places of its elements. Two that differ
  // just in colour or font would fall together and make the set too small.
  const seen = new Set<string>();
  for (const { build, buildV, colors } of TEMPLATES)
    for (const compose of [build, buildV])
      seen.add(
        compose('TEST', colors)
          .map(({ type, x, y }) => `${type} ${Math.round(x)} ${Math.round(y)}`)
          .join(),
      );
  expect(seen.size).toBe(2 * TEMPLATES.length);
});

/**
 * Styled texts keep their size inside t, plain ones on the element itself.
 */
const sizeOf = (element: ThumbElement): number =>
  (element.type === 'styled' ? element.t : (element as ThumbElement<'text'>)).size;

test.each([
  'Najdłuższa podróż mojego życia w deszczu i we mgle | po 9000 km | za mało snu',
  'Przez cały świat na starym motocyklu bez mapy, bez pieniędzy i bez żadnego planu na jutro',
  'Trip | a month on an old motorcycle without a map, without money and without a plan for tomorrow',
  'A\nlong road',
])('a long title stays readable and in the picture: %s', (title) => {
  for (const { id, build, buildV, colors } of TEMPLATES) {
    for (const [compose, W, H] of [
      [build, 1280, 720],
      [buildV, 1080, 1920],
    ] as const) {
      // Only elements with a fit are measured, which leaves out badges or decorations without one.
      for (const element of compose(title, colors).filter(({ fit }) => fit)) {
        const { w, h } = _bbox(element);
        expect(w - 60, `${id} ${W}`).toBeLessThan(W);
        // Checks the upper and the lower edge at once. With H 720, a text at y 650 and 140 high
        // gives 290 + 70 = 360, which just fits.
        expect(Math.abs(element.y - H / 2) + h / 2, `${id} ${W}`).toBeLessThanOrEqual(H / 2);
        expect(sizeOf(element), `${id} ${W}`).toBeGreaterThanOrEqual(28);
        // The same elements then get other words, so the lower limit of 28 also holds after typing
        // and not just for a fresh template.
        _refit(element as ThumbElement<'text' | 'styled'>, 'One line\nand another');
        expect(sizeOf(element), `${id} ${W}, typed`).toBeGreaterThanOrEqual(28);
      }
    }
  }
});

test('a shorter title never has smaller letters than a longer one', () => {
  const words = 'Przez cały świat na starym motocyklu bez mapy i bez żadnego planu'.split(' ');
  for (const { id, build, colors } of TEMPLATES.filter(({ section }) => section === 'classic')) {
    // Builds the title from the first word, then the first two, up to all twelve, and notes the
    // size each time.
    const sizes = words.map((_, i) => {
      const [title] = build(words.slice(0, i + 1).join(' '), colors).filter(({ fit }) => fit);
      return (title as ThumbElement<'text'>).size;
    });
    // Equal neighbours are allowed, growth is not. The sort works on a copy, so the measured order
    // is what it is compared with.
    expect(sizes, id).toEqual(sizes.toSorted((a, b) => b - a));
  }
});

test('no dark ground begins with an edge across the picture, and frames are seen whole', () => {
  for (const { id, build, buildV, colors } of TEMPLATES)
    for (const [compose, W] of [
      [build, 1280],
      [buildV, 1080],
    ] as const)
      for (const element of compose('TEST | ONE MONTH LATER', colors)) {
        // True when the scrim's upper edge lies inside the picture, as with y 1260 and h 1320,
        // which begins at 600. It must then start fully transparent.
        if (element.type === 'scrim' && element.dir === 'bottom' && element.y > element.h / 2)
          expect(element.from, `${id} ${W}`).toBe(0);
        if (element.type === 'rect' && element.lineW)
          expect(_bbox(element).w, `${id} ${W}`).toBeLessThanOrEqual(W);
      }
});

test("a template's own filter is shown as chosen", () => {
  const byId = (wanted: string) => TEMPLATES.find(({ id }) => id === wanted)!;
  const list = find<HTMLSelectElement>('thumbFilter');
  applyTemplate(byId('wow-gold'));
  const [own] = list.selectedOptions;
  // The list shows the template's filter as a choice of its own. After a template that uses the
  // first entry, the same option is hidden again.
  expect([own?.value, own?.hidden]).toEqual([byId('wow-gold').filter, false]);
  applyTemplate(byId('magazine'));
  expect([list.selectedIndex, own?.hidden]).toEqual([0, true]);
});

test('typed words find their place in the template, and their echo says the same', () => {
  const template = TEMPLATES.find(({ id }) => id === 'bold-echo')!;
  applyTemplate(template);
  Thumb.sel = Thumb.elements.findIndex(({ twin, fit }) => twin && fit);
  const { t } = Thumb.elements[Thumb.sel] as ThumbElement<'styled'>;
  // Sets the outline to a tenth of the letters and remembers the old size, so that the end of the
  // test can tell whether the outline shrinks along with them.
  const { size } = Object.assign(t, { strokeW: t.size / 10 });
  _restore(_snap());
  const words = document.querySelector<HTMLTextAreaElement>('#thumbSelBox textarea')!;
  words.value = 'A much longer title than it was before';
  words.dispatchEvent(new InputEvent('input'));
  const texts = Thumb.elements.filter(({ twin }) => twin) as ThumbElement<'styled'>[];
  expect(texts).toHaveLength(5);
  // Title and echoes must agree in words and size, so the set holds one entry for all five.
  expect(new Set(texts.map(({ t }) => `${t.content} ${t.size}`)).size).toBe(1);
  const last = texts.at(-1)!.t;
  expect(last.size).toBeLessThan(size);
  expect(last.strokeW).toBeCloseTo(last.size / 10);
});

test('longer words stay clear of what stands around them', () => {
  for (const { id, build, colors } of TEMPLATES) {
    Thumb.elements = build('Trip', colors);
    Thumb.sel = Thumb.elements.findIndex(({ fit }) => fit && fit.lines > 1);
    // Templates without a text of more than one line have nothing to check here.
    if (Thumb.sel < 0) continue;
    const height = (): number => _bbox(Thumb.elements[Thumb.sel]).h;
    const before = height();
    _restore(_snap());
    const words = document.querySelector<HTMLTextAreaElement>('#thumbSelBox textarea')!;
    // Starts with nothing and ends with the word the template was built from, so the last height
    // can be compared with the first. Anything lost on the way would show there.
    for (const typed of [
      '',
      'The longest road',
      'The longest road trip of my life',
      'A\nlong road',
      'Trip',
    ]) {
      words.value = typed;
      words.dispatchEvent(new InputEvent('input'));
      expect(height(), `${id} ${typed}`).toBeLessThan(1.05 * before);
      const shown = Thumb.elements[Thumb.sel] as ThumbElement<'styled' | 'text'>;
      const { content } = shown.type === 'styled' ? shown.t : shown;
      // A line break typed by hand is kept as it is, not wrapped anew.
      if (typed.includes('\n')) expect(content, id).toBe(typed);
    }
    expect(height(), id).toBeCloseTo(before);
  }
});

test('a picture that would be too large becomes a JPEG, and a refusal is told', async () => {
  const noise = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 });
  const g = noise.getContext('2d')!;
  const pixels = g.createImageData(1280, 720);
  // The shift keeps the top byte of the product's lower 32 bits, a value from 0 to 255. The result
  // looks like noise, which PNG hardly compresses, yet it is the same in every run.
  for (let i = 0; i < pixels.data.length; i++) pixels.data[i] = (i * 2_654_435_761) >>> 24;
  g.putImageData(pixels, 0, 0);
  // Saving fails each time, so the message has to reach the toast while save itself still
  // resolves. The calls are recorded all the same.
  const saveThumb = vi.spyOn(zx, 'saveThumb').mockRejectedValue(new Error('The disk is full'));
  await save();
  expect(find('toast').textContent).toBe('The disk is full');
  Object.assign(Thumb, { bgSource: noise });
  _restore(_snap());
  await save();
  const names = saveThumb.mock.calls.map(([{ defaultName }]) => defaultName);
  // The empty picture is small enough for PNG. With the noise behind it the limit of 2 MiB is
  // passed, and the second file becomes a JPEG, name included.
  expect(names).toEqual(['miniaturka-yt-1280x720.png', 'miniaturka-yt-1280x720.jpg']);
  expect(_dataUrlBytes(saveThumb.mock.lastCall![0].dataURL)).toBeLessThanOrEqual(2 * 1024 ** 2);
  // Four base64 characters without padding hold three bytes.
  expect(_dataUrlBytes('data:,QUJD')).toBe(3);
});
