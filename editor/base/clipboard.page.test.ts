import { expect, test, vi } from 'vitest';
import { copyText } from './clipboard';
import { el } from './window/elements';

const host = vi.hoisted(() => ({ clipText: vi.fn<(text: string) => Promise<boolean>>() }));
vi.mock('./bridge', () => ({ zx: host }));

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
