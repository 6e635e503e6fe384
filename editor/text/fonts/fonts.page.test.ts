/*
 * Checks in a real page how font names become canvas fonts and how the font lists are filled.
 * Loading the bundled fonts sets a flag in the shared `state`, and reading the installed ones
 * replaces its list. Both have to cope with failure, so the tests let files be absent and queries
 * be refused.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { I18N } from '../../i18n/i18n';
import '../../styles/editor.css';
import { state } from '../state';
import { loadBundledFonts } from './bundled';
import { drawnFamily, INTERFACE_FONT, WINDOWS_FAMILIES } from './drawn-family';
import { FONT_FILES } from './files';
import { loadSystemFonts } from './installed';

afterEach(() => vi.restoreAllMocks());

test('fonts that can’t be loaded hold nobody up', async () => {
  // This page has none of the files.
  await loadBundledFonts();
  expect(state.fontsReady).toBe(true);
});

test('a surface takes every name that a record may have', () => {
  const g = document.createElement('canvas').getContext('2d')!;
  for (const [i, name] of ['', 'A"B', 'A\\', 'A\nB', 'A\r', 'A, B', '}'].entries()) {
    g.font = `${10 + i}px ${drawnFamily(name)}`;
    // A canvas ignores a font it can't parse and keeps the one before, so a new size for each name
    // shows that this very name was accepted.
    expect(g.font, name).toContain(`${10 + i}px`);
  }
});

test('where a font of Windows is missing, all computers draw the same one', () => {
  const bundled = new Set([INTERFACE_FONT, ...FONT_FILES.map(({ family }) => family)]);
  const standIns = WINDOWS_FAMILIES.map((name) => drawnFamily(name).split(', ')[1].replaceAll('"', ''));
  expect(standIns.filter((family) => !bundled.has(family))).toEqual([]);
});

test('emoji are as wide in the preview as in the film', () => {
  const [shown, unseen] = [document.createElement('canvas'), document.createElement('canvas')];
  document.body.append(shown);
  const widths = [shown, unseen].map((canvas) => {
    const g = canvas.getContext('2d')!;
    g.font = `200px ${drawnFamily('Segoe UI Emoji')}`;
    return g.measureText('😍').width;
  });
  shown.remove();
  expect(widths[0]).toBe(widths[1]);
});

test('emoji in titles have their colours, signs that are letters too have that of the title', async () => {
  await loadBundledFonts();
  const g = document.createElement('canvas').getContext('2d')!;
  const isColourful = (sign: string, font: string): boolean => {
    // Clears the pixels of the sign before, but also the colour and font, which therefore have to
    // be set again.
    g.reset();
    g.fillStyle = 'white';
    g.font = `100px ${drawnFamily(font)}`;
    g.fillText(sign, 0, 120);
    const { data } = g.getImageData(0, 0, 150, 150);
    // Looks at blue bytes and the red ones two places before: white letters have both alike, a
    // yellow or red emoji far more red.
    return data.some((value, i) => i % 4 === 2 && data[i - 2] - value > 100);
  };
  for (const font of ['Arial', 'Georgia', 'Consolas'])
    expect(
      ['😂', '⚡', '❤'].map((sign) => isColourful(sign, font)),
      font,
    ).toEqual([true, true, false]);
});

test('the lists offer what is installed, however little, but no fonts of signs', async () => {
  I18N.lang = 'pl';
  const windowsFonts = state.fonts;
  const query = vi.fn<() => Promise<{ family: string }[]>>();
  Object.assign(window, { queryLocalFonts: query });
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();

  query.mockRejectedValueOnce(new Error('refused')).mockResolvedValueOnce([{ family: 'Wingdings 2' }]);
  await loadSystemFonts();
  await loadSystemFonts();
  // Neither a refusal nor a list with nothing but sign fonts may replace the array.
  expect(state.fonts).toBe(windowsFonts);

  const families = ['Zed', 'Łan', 'Lot', 'Lot', 'symbol neu', 'Anton'];
  query.mockResolvedValueOnce(families.map((family) => ({ family })));
  await loadSystemFonts();
  // The double Lot is merged, `symbol neu` dropped whatever its case, and Ł sorted after L as in
  // Polish.
  expect(state.fonts.filter((family) => /^(An|L|Ł|M|s|Z)/.test(family))).toEqual([
    'Anton',
    'Lot',
    'Łan',
    'Montserrat',
    'Zed',
  ]);
});
