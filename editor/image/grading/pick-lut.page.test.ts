/*
 * Drives `pickLutFile` from the choice of a file to the pool, the callback and the notice, with
 * the browser's dialog replaced. The steps share one project and one `onDone`, so the final counts
 * cover all three choices.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { S } from '../../model/s';
import { ColorGrade } from './color-grade';

/** What the user chooses in the browser's own dialog. */
let chosen: File | null;
// A click on the input answers at once with `chosen`. `DataTransfer` supplies the `FileList`,
// which has no constructor of its own; null leaves it empty.
vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
  const files = new DataTransfer();
  if (chosen) files.items.add(chosen);
  this.files = files.files;
  this.dispatchEvent(new Event('change'));
});

const onDone = vi.fn<(id: string) => void>();
const notice = (): string => document.querySelector('#toast')!.textContent;

beforeEach(() => {
  document.body.innerHTML = '<div id="toast"></div>';
  S.newProject();
  onDone.mockClear();
});

test('a chosen file comes into the pool under its name, and one that is no table is refused', async () => {
  // Without its ending the name has 3 + 9 × 5 = 48 characters, of which 40 are kept. The tag must
  // appear in the notice as plain text.
  chosen = new File(['LUT_1D_SIZE 2\n0 0 0\n1 1 1'], `<b>${'warm '.repeat(9)}.CUBE`);
  ColorGrade.pickLutFile(onDone);
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  const [lut] = S.project.luts!;
  expect(onDone).toHaveBeenCalledWith(lut.id);
  expect(lut).toMatchObject({ size: 32, name: `<b>${'warm '.repeat(9)}`.slice(0, 40) });
  expect(notice()).toContain('<b>warm');

  chosen = new File(['a poem'], 'poem.cube');
  ColorGrade.pickLutFile(onDone);
  await vi.waitFor(() => expect(notice()).toContain('Could not load the LUT'));
  chosen = null;
  ColorGrade.pickLutFile(onDone);
  // Still one call and one table: neither the poem nor the empty choice added anything.
  expect([onDone.mock.calls.length, S.project.luts!.length]).toEqual([1, 1]);
});
