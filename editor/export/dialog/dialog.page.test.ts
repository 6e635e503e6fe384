import { beforeEach, expect, test, vi } from 'vitest';
import { field } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { I18N } from '../../i18n/i18n';
import { DEFAULTS_KEY, loadDefaults } from '../../model/defaults';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import preview from '../../preview/view/preview.html?raw';
import { bitrateChoice, CRF } from './bitrate';
import layout from './export-dialog.html?raw';
import { Exporter } from '../exporter';
import { range } from './film-range';
import { PREFS_KEY } from './preferences';

const text = (id: string): string => document.getElementById(id)!.textContent;

/** As the user does it. */
function choose(values: Record<string, string>): void {
  for (const [id, value] of Object.entries(values)) {
    field(id).value = value;
    field(id).dispatchEvent(new Event('change'));
  }
}

function openProject(seconds: number, ratio = '16:9', path: string | null = null): void {
  S.newProject();
  Object.assign(S.project, { ratio, res: 1080 });
  S.projectPath = path;
  S.project.tracks[1].clips = [S.makeClip(null, 0, seconds)];
  Exporter.openModal();
}

beforeEach(() => {
  document.body.innerHTML = `${preview}${layout}<div id="toast"></div>`;
  for (const key of [PREFS_KEY, 'zx-export-ratio', 'zx-export-fps', DEFAULTS_KEY]) settings.removeItem(key);
  Object.assign(Exporter, { _prefsWired: false, _nameSuggested: '', _endSuggested: '', running: false });
  S.newProject();
  Preview.init();
  Exporter.initDialog();
});

test('the summary and the hint tell what the settings come to', () => {
  openProject(83.5);
  expect(text('expSummary')).toBe(
    '1920×1080 @ 30 fps • range: 0:00 → 1:23.5 (1:23) • ~2505 frames • 15.6 Mbit/s • ~157 MB',
  );
  choose({ expOrient: 'portrait', expFormat: 'av1' });
  expect(text('expSummary')).toMatch(/^1080×1920 .* 9\.4 Mbit\/s \(AV1\) • ~95 MB • ⚠ YouTube Shorts/);

  openProject(118.96);
  expect(text('expSummary')).toContain('range: 0:00 → 1:59 (1:59)');

  openProject(60);
  choose({ expRes: '2160', expOrient: 'landscape', expFormat: 'h264', expQuality: 'high' });
  expect(text('expQualityHint')).toMatch(/^≈ 41 Mbit\/s • file 30% smaller .*\(~294 MB instead of ~420 MB\)/);
  I18N.lang = 'pl';
  choose({ expFormat: 'av1' });
  expect(text('expQualityHint')).toMatch(/^≈ 24,6 Mbit\/s • plik o 30% mniejszy/);

  choose({ expBrMode: 'cbr', expBitrate: '0' });
  expect((field('expQuality') as HTMLSelectElement).disabled).toBe(true);
  expect(bitrateChoice(1920, 1080, 30, CRF)).toEqual({
    bitrate: 12_000_000,
    mode: 'constant',
    manual: true,
    jakosc: 'manual',
  });
  choose({ expBrMode: 'auto' });
  expect((field('expQuality') as HTMLSelectElement).disabled).toBe(false);
});

test.each([
  [{ expRange: 'playhead' }, 60, 59.95, 60],
  [{ expRange: 'toPlayhead' }, 0.02, 0, 60],
  [{ expRange: 'toPlayhead' }, 12, 0, 12],
  [{ expRange: 'custom', expStart: '0:10', expEnd: '20,5' }, 0, 10, 20.5],
  [{ expRange: 'custom', expStart: '1:00', expEnd: '0:30' }, 0, 0, 60],
  [{ expRange: 'custom', expStart: 'x', expEnd: '0' }, 0, 0, 60],
  [{ expRange: 'custom', expStart: '0:10', expEnd: '9:00' }, 0, 10, 60],
])('%j with the playhead at %d s exports %d to %d s', (values, playhead, t0, t1) => {
  openProject(60);
  S.playhead = playhead;
  choose(values);
  expect(range()).toEqual({ t0, t1 });
});

test('a custom range reaches the end of the timeline as long as nobody typed another', () => {
  openProject(10.04);
  choose({ expRange: 'custom' });
  expect(field('expEnd').value).toBe('0:10');
  expect(range().t1).toBe(10.04);
  S.project.tracks[1].clips[0].duration = 20;
  Exporter.openModal();
  expect(field('expEnd').value).toBe('0:20');
  choose({ expEnd: '0:15' });
  Exporter.openModal();
  expect(range().t1).toBe(15);
  openProject(30);
  expect(range()).toEqual({ t0: 0, t1: 30 });
});

test('choices come back, except those that are no longer offered', () => {
  openProject(5);
  choose({ expFps: '24', expFormat: 'av1', expBrMode: 'vbr', expBitrate: '30' });
  const stored = JSON.parse(settings.getItem(PREFS_KEY)!) as object;
  expect(Object.keys(stored)).toEqual([
    'expOrient',
    'expFps',
    'expFormat',
    'expQuality',
    'expBrMode',
    'expBitrate',
  ]);
  settings.setItem(PREFS_KEY, JSON.stringify({ ...stored, expFps: '48' }));
  field('expFps').value = '25';
  field('expFormat').value = 'h264';
  Exporter.openModal();
  expect(field('expFps').value).toBe('25');
  expect(field('expFormat').value).toBe('av1');
  expect(document.getElementById('expBrRow')!.hidden).toBe(false);
  expect(document.getElementById('expFormatHint')!.hidden).toBe(false);
  settings.setItem(PREFS_KEY, '{');
  Exporter.openModal();
  expect(field('expBitrate').value).toBe('30');
});

test('the resolution is the project’s, and changing it changes the project', () => {
  openProject(5);
  expect(field('expRes').value).toBe('1080');
  const steps = S._undo.length;
  choose({ expRes: '720' });
  expect(S.project.res).toBe(720);
  expect(S._undo).toHaveLength(steps);
  expect(loadDefaults().res).toBe(720);
});

test('the orientation follows the project’s ratio until the user decides otherwise', () => {
  const orientation = () => field('expOrient').value;
  openProject(5, '9:16');
  expect(orientation()).toBe('portrait');
  Exporter.openModal();
  expect(orientation()).toBe('portrait');
  openProject(5, '16:9');
  expect(orientation()).toBe('landscape');
  choose({ expOrient: 'portrait' });
  openProject(5, '16:9');
  expect(orientation()).toBe('portrait');
});

test('the frame rate follows the project’s until the user decides otherwise', () => {
  const opened = (fps: number): string => {
    S.project.fps = fps;
    Exporter.openModal();
    return field('expFps').value;
  };
  openProject(5);
  expect([opened(60), opened(60), opened(25)]).toEqual(['60', '60', '25']);
  choose({ expFps: '30' });
  expect([opened(25), opened(48), opened(24)]).toEqual(['30', '30', '24']);
});

test('the film is named after its project until the user types a name', () => {
  const name = () => field('expName').value;
  openProject(5);
  expect(name()).toBe('film-tavelo');
  openProject(5, '16:9', '/films/con.ludra');
  expect(name()).toBe('con-film');
  openProject(5, '16:9', '/films/  trip  .ludra');
  expect(name()).toBe('trip');
  field('expName').value = 'Mine';
  openProject(5, '16:9', '/films/other.ludra');
  expect(name()).toBe('Mine');
});

test('an empty timeline opens nothing; a running export keeps its dialog open', () => {
  const isOpen = () => document.getElementById('exportModal')!.matches('.open');
  Exporter.openModal();
  expect(isOpen()).toBe(false);
  expect(text('toast')).toBe('The timeline is empty — nothing to export');

  openProject(5);
  const reached = vi.fn();
  document.addEventListener('click', reached, { once: true });
  const close = document.querySelector<HTMLElement>('[data-close="exportModal"]')!;
  Exporter.running = true;
  close.click();
  expect(reached).not.toHaveBeenCalled();
  Exporter.running = false;
  close.click();
  expect(reached).toHaveBeenCalledOnce();
});
