import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  control,
  drag,
  drawn,
  newClips,
  openPanel,
  press,
  show,
  texts,
  value,
} from '../../../../tests/page/panel';
import { zx } from '../../../base/bridge';
import { redraw } from '../../../base/redraw';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';

let clips: Clip[];

beforeAll(openPanel);

beforeEach(async () => {
  clips = await newClips();
});

async function choose(label: string, option: string): Promise<void> {
  const list = control<HTMLSelectElement>(label);
  list.value = option;
  list.dispatchEvent(new Event('change', { bubbles: true }));
  await drawn();
}

test('a compound clip has a volume and nothing else', async () => {
  const compound: Clip = { ...S.makeClip(null, 40, 5), type: 'compound', children: [clips[2]] };
  S.project.tracks[1].clips.push(compound);
  await show('audio', compound);
  expect(texts('#propContent .prop-label')).toEqual(['Volume']);
});

test('a volume of 300% reaches all selected films', async () => {
  await show('audio', clips[0], clips[2]);
  drag(control('Volume'), 2, 3);
  expect(clips.map(({ volume }) => volume)).toEqual([3, 1, 3]);
});

test('mains hum has harmonics, whose frequencies are named', async () => {
  await show('audio', clips[0]);
  expect(control('Harmonics')).toBeUndefined();
  await choose('Mains hum', '50');
  expect(value('Harmonics').textContent).toBe('3× (150 Hz)');
});

test('presets of the filters leave the effects, and filters of old projects are completed', async () => {
  Object.assign(clips[0].audio.filters, { deess: 0.4, fx: 'echo', hum: 50, notch: 300 });
  await show('audio', clips[0], clips[2]);
  press('🌬️ Strong wind');
  const off = { hum: 0, humHarm: 3, notch: 0, notchQ: 12 };
  expect(clips[0].audio.filters).toEqual({
    ...off,
    hp: 180,
    lp: 8000,
    deess: 0.4,
    fx: 'echo',
    fxAmount: 0.5,
  });
  expect(clips[2].audio.filters).toMatchObject({ hp: 180, lp: 8000, fx: 'none' });
  await drawn();
  drag(control('Amount'), 0.8);
  expect(clips.map(({ audio }) => audio.filters.fxAmount)).toEqual([0.8, undefined, 0.8]);
  expect(S._undo).toHaveLength(2);
});

test.each([
  [2, 1, 'en', 'Normalized — correction: +6 dB'],
  [1.5, 1, 'en', 'Normalized — correction: +3.5 dB'],
  [1.5, 1, 'pl', 'Znormalizowano — korekta: +3,5 dB'],
  [0.5, 0.8, 'en', 'Normalized — correction: −6 dB · plus the volume slider at 80%'],
] as const)('a normalised clip with the gain %d says so', async (gain, volume, lang, line) => {
  I18N.lang = lang;
  clips[0].volume = volume;
  Object.assign(clips[0].audio, { gain, normalized: true });
  await show('audio', clips[0]);
  expect(texts('#propContent .hint')).toContain(line);
});

test('without noise reduction its mode is only stored', async () => {
  await show('audio', clips[0], clips[2]);
  await choose('Mode', 'wind');
  expect(clips.map(({ audio }) => [audio.denoise, audio.denoiseMode])).toEqual([
    [false, 'wind'],
    [false, undefined],
    [false, undefined],
  ]);
});

test('the list shows the chosen mode while its sound is made, and the old one after a failure', async () => {
  Object.assign(clips[0].audio, { denoise: true, denoisePath: '/clean.wav', denoiseMode: 'std' });
  await show('audio', clips[0]);
  let fail!: (error: Error) => void;
  vi.spyOn(zx, 'audioSegment').mockImplementation(() => new Promise((_, reject) => (fail = reject)));
  await choose('Mode', 'wind');
  redraw('panel');
  await drawn();
  expect(control('Mode').value).toBe('wind');
  fail(new Error('full'));
  await expect.poll(() => control('Mode').value).toBe('std');
});
