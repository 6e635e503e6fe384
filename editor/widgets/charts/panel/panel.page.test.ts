import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  all,
  control,
  drawn,
  find,
  newClips,
  openPanel,
  press,
  show,
  texts,
} from '../../../../tests/page/panel';
import { S } from '../../../model/s';
import type { MediaItem } from '../../../model/types';
import { makeTextData } from '../../core/record';
import type { WidgetClip } from '../../core/types';
import { Widgets } from '../../widgets';
import { D } from '../data/d';

let clip: WidgetClip;

beforeAll(() => {
  openPanel();
  Widgets.init();
});

beforeEach(async () => {
  await newClips();
  clip = { ...S.makeClip(null, 0, 12), type: 'text', text: makeTextData('chartRace') };
  S.project.tracks[0].clips = [clip];
  await show('text', clip);
});

const settings = (): Record<string, unknown> => (S.findClip(clip.id)!.clip as WidgetClip).text.widget;
const status = (): string => find('#propContent textarea + .hint').textContent;

async function choose(label: string, value: string): Promise<void> {
  await userEvent.selectOptions(control<HTMLSelectElement>(label), value);
  await drawn();
}

test('tells what it understood of the data', async () => {
  expect(status()).toContain('the widget shows a sample');
  press('📋 Sample');
  expect([status(), settings().data]).toEqual(['✓ Recognised: 10 periods × 8 categories', D.SAMPLE]);
  press('✕');
  expect(status()).toContain('the widget shows a sample');
  const box = find<HTMLTextAreaElement>('#propContent textarea');
  await userEvent.fill(box, 'Hello');
  expect([status(), find('#propContent textarea + .hint').classList.contains('error')]).toEqual([
    '✗ No numbers found — check that every item has a value',
    true,
  ]);
  await userEvent.fill(box, 'Poland: 120\nGermany: 95\nFrance: 80');
  expect(status()).toContain('3 items');
});

test('the rows of the pictures follow the names while the data still have the focus', async () => {
  const box = find<HTMLTextAreaElement>('#propContent textarea');
  await userEvent.click(box);
  await userEvent.keyboard('Paris: 1{Enter}Rome: 2');
  await vi.waitFor(() => expect(control('Rome')).toBeTruthy());
  expect(document.activeElement).toBe(box);
});

test('typing a table is one undo step', async () => {
  const box = find<HTMLTextAreaElement>('#propContent textarea');
  await userEvent.click(box);
  await userEvent.keyboard('Alfa: 1{Enter}Bravo: 2');
  box.blur();
  expect(settings().data).toBe('Alfa: 1\nBravo: 2');
  S.undo();
  expect(settings().data).toBe('');
});

test('thousands that are pasted or loaded are written plainly, typed ones are told', async () => {
  const box = find<HTMLTextAreaElement>('#propContent textarea');
  const thousands = 'January;1,234\nMarch;13,100';
  await userEvent.fill(box, thousands);
  expect(status()).toContain('write thousands as 1234');
  await userEvent.fill(box, 'Rent;95\n');
  const paste = { inputType: 'insertFromPaste', data: thousands, cancelable: true, bubbles: true };
  expect(box.dispatchEvent(new InputEvent('beforeinput', paste))).toBe(false);
  expect(settings().data).toBe('Rent;95\nJanuary;1234\nMarch;13100');
  expect(status()).not.toContain('thousands');
  document.execCommand('undo');
  expect(settings().data).toBe('Rent;95\n');
  const loaded = (): unknown => vi.waitFor(() => expect(settings().data).toBe('January;1234\nMarch;13100'));
  await load(thousands);
  await loaded();
  S.undo();
  const drop = { dataTransfer: table(thousands), cancelable: true, bubbles: true };
  const field = find<HTMLTextAreaElement>('#propContent textarea');
  field.focus();
  expect(field.dispatchEvent(new DragEvent('drop', drop))).toBe(false);
  await loaded();
  // Ctrl+Z takes the file back.
  expect(document.activeElement).toBe(document.body);
});

test('another kind keeps all that the chart has', async () => {
  Object.assign(clip.text.widget, { data: 'Alfa: 1', title: 'Mine' });
  await choose('Chart type', 'chartBars3d');
  const kept = { data: 'Alfa: 1', title: 'Mine', topN: 10, barThick: 0.75 };
  expect(settings()).toMatchObject({ kind: 'chartBars3d', yaw: -28, tiltX: 22, ...kept });
  expect(control('Scene angle')).toBeTruthy();
  await choose('Chart type', 'chartRace');
  expect(settings()).toMatchObject({ kind: 'chartRace', yaw: -28, ...kept });
  expect(control('Scene angle')).toBeUndefined();
});

test('what nobody changed is as the new kind begins with it', async () => {
  await choose('Chart type', 'chartDonut');
  await choose('Chart type', 'chartRadial');
  expect(settings().hole).toBe(0.22);
  clip.text.widget.hole = 0.4;
  await choose('Chart type', 'chartDonut');
  expect(settings().hole).toBe(0.4);
});

test('controls that depend on others come and go', async () => {
  const labels = (): string[] => texts('#propContent .sec > .prop-row > .prop-label');
  expect(labels()).not.toContain('Image position');
  await choose('Image', 'fill');
  expect(labels()).toContain('Image position');
  await choose('Image fit', 'stretch');
  expect(labels()).not.toContain('Image position');
  press('Background card');
  await drawn();
  expect(labels()).not.toContain('Background opacity');
});

test('names a picture whose file is gone', async () => {
  S.media = [{ id: 'logo', name: 'logo.png', type: 'image', missing: true } as MediaItem];
  clip.text.widget.images = { Alfa: 'logo' };
  await show('text', clip);
  const chosen = (name: string): string => control<HTMLSelectElement>(name).selectedOptions[0].text;
  expect([chosen('Alfa'), chosen('Bravo')]).toEqual(['⚠ Missing file: logo.png', '— no image —']);
});

const table = (bytes: BlobPart): DataTransfer => {
  const files = new DataTransfer();
  files.items.add(new File([bytes], 'table.csv'));
  return files;
};

async function load(bytes: BlobPart): Promise<void> {
  const click = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (
    this: HTMLInputElement,
  ) {
    this.files = table(bytes).files;
    this.dispatchEvent(new Event('change'));
  });
  press('📂 From CSV file');
  click.mockRestore();
  await drawn();
}

test.each([
  ['UTF-8', new TextEncoder().encode('Łódź;5\nKraków;7')],
  ['UTF-16', new Uint16Array([...'\uFEFFŁódź;5\nKraków;7'].map((char) => char.charCodeAt(0)))],
  ['Windows-1250', new Uint8Array([...'\xA3\xF3d\x9F;5\nKrak\xF3w;7'].map((char) => char.charCodeAt(0)))],
])('reads a file in %s on a Polish computer, as one undo step', async (_, bytes) => {
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(['en-US', 'pl']);
  await load(bytes);
  await vi.waitFor(() => expect(settings().data).toBe('Łódź;5\nKraków;7'));
  S.undo();
  expect(settings().data).toBe('');
});

test('refuses a large file', async () => {
  await load(new Uint8Array(3 * 1024 ** 2));
  expect([find('#toast').textContent, settings().data, S._undo.length]).toEqual([
    'The file is too large (2 MB max)',
    '',
    0,
  ]);
});

test('fills the frame, whatever moved the chart', async () => {
  S.project.ratio = '9:16';
  Object.assign(clip.transform, { x: 50, scale: 0.4, rotation: 20 });
  clip.kf = { x: [{ t: 1, v: 300, e: 'linear' }] } as never;
  press('⛶ Fill the frame');
  expect(settings()).toMatchObject({ cw: 1080, ch: 1920 });
  expect(S.findClip(clip.id)!.clip).toMatchObject({
    transform: { x: 0, y: 0, scale: 1, rotation: 0 },
    kf: {},
  });
  expect(all('#propContent .sec').length).toBeGreaterThan(3);
});
