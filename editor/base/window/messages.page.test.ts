import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { copyText } from '../clipboard';
import { el, esc } from './elements';
import { ask, confirm } from './questions';
import { toast } from './toast';

const host = vi.hoisted(() => ({
  ask: vi.fn<(...args: unknown[]) => Promise<boolean>>(),
  clipText: vi.fn<(text: string) => Promise<boolean>>(),
}));
vi.mock('../bridge', () => ({ zx: host }));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

test('a notice shows for its own full time, an error longer, and never as markup', () => {
  const box = el('div');
  box.id = 'toast';
  document.body.append(box);
  toast('first');
  vi.advanceTimersByTime(2000);
  toast('<b>second</b>');
  vi.advanceTimersByTime(2500);
  expect(box.className).toBe('show');
  expect(box.textContent).toBe('<b>second</b>');
  vi.advanceTimersByTime(100);
  expect(box.className).toBe('');
  toast('broken', true);
  vi.advanceTimersByTime(4900);
  expect(box.className.split(' ').toSorted()).toEqual(['error', 'show']);
  toast('fine');
  expect(box.className).toBe('show');
});

test('questions go to the host, and to the page only when the host fails', async () => {
  const page = vi.spyOn(window, 'confirm').mockReturnValue(true);
  host.ask.mockResolvedValueOnce(false);
  expect(await ask('Save?', 'Save', 'Leave')).toBe(false);
  expect(host.ask).toHaveBeenCalledWith('Save?', undefined, 'Save', 'Leave');
  expect(page).not.toHaveBeenCalled();
  host.ask.mockRejectedValueOnce(new Error('closed'));
  expect(await confirm('Delete?')).toBe(true);
  expect(page).toHaveBeenCalledWith('Delete?');
});

test('a text reaches the clipboard by the first way that works', async () => {
  const field = el('input');
  document.body.append(field);
  field.focus();
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('no focus'));
  let copied = '';
  const command = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    copied = (document.activeElement as HTMLTextAreaElement).value;
    return true;
  });

  host.clipText.mockResolvedValueOnce(true);
  expect(await copyText('a')).toBe(true);
  expect(write).not.toHaveBeenCalled();

  host.clipText.mockResolvedValueOnce(false);
  expect(await copyText('line 1\nline 2')).toBe(true);
  expect(copied).toBe('line 1\nline 2');
  expect(document.activeElement).toBe(field);
  expect(document.querySelector('textarea')).toBeNull();

  host.clipText.mockRejectedValueOnce(new Error('closed'));
  command.mockReturnValue(false);
  expect(await copyText('c')).toBe(false);
});

test('escaped texts stand in markup as they were written', () => {
  const text = `<img src=x onerror="alert('1')"> & "co"`;
  const element = el('p', 'note', `<b title="${esc(text)}">${esc(text)}</b>`);
  expect(element.textContent).toBe(text);
  expect(element.querySelector('b')!.title).toBe(text);
  expect(element.querySelector('img')).toBeNull();
});
