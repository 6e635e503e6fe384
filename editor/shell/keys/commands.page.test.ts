import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { zx } from '../../base/bridge';
import { load, match } from '../../base/keys/own';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { Keys } from '../../base/keys/keys';
import { settings } from '../../base/settings/settings';
import notices from '../../base/window/notices.html?raw';
import { I18N, type TextKey } from '../../i18n/i18n';
import viewer from '../../library/media/media-viewer.html?raw';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { PWidgetEditor } from '../../plugins/maker/maker';
import preview from '../../preview/view/preview.html?raw';
import { _clipContextMenu, SECTIONS } from '../../timeline/menus/clip-menu';
import { _splitLabel } from '../../timeline/menus/menu-label';
import timeline from '../../timeline/timeline.html?raw';
import { Timeline } from '../../timeline/timeline';
import '../../styles/controls.css';
import { initKeys } from './commands';
import { _others, wireActions } from '../frame/actions';
import menus from '../frame/menus.html?raw';
import ribbon from '../frame/ribbon.html?raw';
import topbar from '../frame/topbar.html?raw';
import shortcuts from './shortcuts-dialog.html?raw';
import { ShortcutsWindow } from './shortcuts-window';
import { wireShortcuts } from './wire-shortcuts';

const find = <T extends HTMLElement>(selector: string): T => document.querySelector<T>(selector)!;
const notice = (): string => find('#toast').textContent;

/** As if the user cancelled the question for a place. */
const save = vi.spyOn(zx, 'saveProject').mockResolvedValue(null);
const record = vi.fn<() => void>();

beforeAll(() => {
  document.body.innerHTML = `<input id="name">${topbar}${ribbon}${preview}${timeline}${shortcuts}${viewer}${notices}${menus}`;
  Timeline.init();
  initKeys();
  ShortcutsWindow.init();
  wireShortcuts();
  wireActions();
  Keys.commandById('recVoice')!.run = record;
});

beforeEach(() => {
  vi.clearAllMocks();
  I18N.lang = 'en';
  S.newProject();
  S.project.tracks[1].clips = [S.makeClip(null, 0, 4), S.makeClip(null, 4, 4)];
  Timeline._clipboard = [];
  Keys.resetCustom();
  find('#name').blur();
});

/** True when the page's own use of the key is cancelled. */
function press(combination: string, init: KeyboardEventInit = {}): boolean {
  const parts = Keys.parts(combination);
  const key = parts.at(-1)!;
  const event = new KeyboardEvent('keydown', {
    key: key.length === 1 && !parts.includes('Shift') ? key.toLowerCase() : key,
    ctrlKey: parts.includes('Ctrl'),
    shiftKey: parts.includes('Shift'),
    bubbles: true,
    cancelable: true,
    ...init,
  });
  return !(document.activeElement ?? document.body).dispatchEvent(event);
}

const clips = (): number => S.project.tracks.flatMap((track) => track.clips).length;

test('every button and menu row names something that can be done', () => {
  const buttons = [...document.querySelectorAll<HTMLElement>('[data-act]')].map(
    ({ dataset }) => dataset.act!,
  );
  const rows = SECTIONS.flatMap((section) => section.rows.flatMap(({ command }) => command ?? []));
  expect([...buttons, ...rows].filter((id) => !Keys.commandById(id) && !_others[id])).toEqual([]);
});

test('a text field and an open dialog keep their keys from the timeline, but saving always works', async () => {
  press('Ctrl+A');
  expect(S.selection).toHaveLength(2);
  find('#name').focus();
  expect([press('Delete'), clips()]).toEqual([false, 2]);
  press('Ctrl+S');
  press('Escape');
  expect(document.activeElement).toBe(document.body);

  openDialog('shortcutsModal');
  expect([press('Delete'), clips()]).toEqual([false, 2]);
  press('Ctrl+S');
  press('Escape');
  expect(find('#shortcutsModal').classList).toContain('open');
  closeDialog('shortcutsModal');

  openDialog('mediaViewModal');
  expect([press('Delete'), clips()]).toEqual([false, 2]);
  press('Escape');
  expect(find('#mediaViewModal').classList).not.toContain('open');

  expect([press('Delete'), clips()]).toEqual([true, 0]);
  await expect.poll(() => save.mock.calls.length).toBe(2);
});

test('Ctrl+Z on a slider undoes in the film, in a dialog nothing, and never what was typed before', async () => {
  const slider = document.createElement('input');
  slider.type = 'range';
  find('#name').after(slider);
  press('Ctrl+A');
  press('Delete');
  await userEvent.type(find('#name'), 'Trip');
  await userEvent.tab();
  expect(document.activeElement).toBe(slider);
  await userEvent.keyboard('{Control>}z{/Control}');
  expect([find<HTMLInputElement>('#name').value, clips()]).toEqual(['Trip', 2]);
  S.redo();
  openDialog('shortcutsModal');
  await userEvent.keyboard('{Control>}z{/Control}');
  closeDialog('shortcutsModal');
  expect([find<HTMLInputElement>('#name').value, clips()]).toEqual(['Trip', 0]);
  slider.remove();
});

test('an open drop-down list keeps its keys from the timeline', async () => {
  press('Ctrl+A');
  press('Ctrl+D');
  const list = document.createElement('select');
  list.add(new Option('first'));
  list.add(new Option('second', '', true, true));
  find('#ribbon').prepend(list);
  await userEvent.click(list);
  await userEvent.keyboard('{Delete}{Control>}z{/Control}{Home}{Enter}');
  expect([list.selectedIndex, clips()]).toEqual([0, 4]);
  list.remove();
});

test('after a choice from a list its keys go to the timeline, and who uses the keyboard stays there', async () => {
  const seek = vi.spyOn(Playback, 'seek').mockReturnValue();
  press('Ctrl+A');
  press('Ctrl+C');
  const list = document.createElement('select');
  list.append(new Option('first'), new Option('second'));
  find('#ribbon').prepend(list);
  await userEvent.keyboard('{Home}');
  await userEvent.click(list);
  await userEvent.click(list.options[0]);
  expect(document.activeElement).toBe(document.body);

  list.focus();
  await userEvent.keyboard('{Enter}{ArrowDown}{Enter}{End}{Control>}v{/Control}{Delete}');
  expect([seek.mock.calls.at(-1), clips(), list.selectedIndex]).toEqual([[8], 4, 1]);
  expect(document.activeElement).toBe(list);
  list.remove();
});

test('a button keeps the focus only for who works with the keyboard', async () => {
  const button = document.createElement('button');
  button.textContent = 'Effects';
  find('#ribbon').prepend(button);
  await userEvent.click(button);
  expect(document.activeElement).toBe(document.body);
  await userEvent.keyboard('{Tab}');
  button.focus();
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(button);
  button.remove();
});

test('a text field gets the letter of a recording key, unless that stops a recording', () => {
  press('R');
  find('#name').focus();
  expect([press('R'), record.mock.calls.length]).toEqual([false, 1]);
  const { isRecording } = Keys;
  Keys.isRecording = (kind) => kind === 'voice';
  expect([press('R'), record.mock.calls.length]).toEqual([true, 2]);
  expect(press('Shift+R')).toBe(false);
  Keys.isRecording = isRecording;
});

test('without copied clips the page is left to paste', () => {
  expect(press('Ctrl+V')).toBe(false);
  S.select([S.project.tracks[1].clips[0].id]);
  press('Ctrl+C');
  expect([press('Ctrl+V'), clips()]).toEqual([true, 3]);
  // Held down.
  expect([press('Ctrl+V', { repeat: true }), clips()]).toEqual([true, 3]);
});

test('stepping through frames keeps the playhead in view', () => {
  vi.spyOn(Playback, 'stepFrame').mockReturnValue();
  vi.spyOn(Playback, 'seek').mockReturnValue();
  const scroll = vi.spyOn(Timeline, 'scrollToPlayhead');
  press('→');
  press('End');
  press('Shift+←');
  expect(scroll.mock.calls).toEqual([[], ['end'], []]);
});

test('the zoom buttons do what their keys do', () => {
  Timeline.pxPerSec = 40;
  const steps = [() => press('+'), () => find('#btnZoomIn').click(), () => press('-')];
  const zoomed = [...steps, () => find('#btnZoomOut').click()].map((zoom) => {
    zoom();
    return Timeline.pxPerSec;
  });
  expect(zoomed).toEqual([52, 68, 52, 40]);
});

test('while a widget is made, no film is exported in its place', () => {
  PWidgetEditor.active = true;
  Keys.addCustom('export', 'F8');
  for (const run of [() => find('#btnExport').click(), () => press('F8')]) {
    find('#toast').textContent = '';
    run();
    expect(notice()).toMatch(/^Close widget editing first/);
  }
  PWidgetEditor.active = false;
});

test('no default key is reserved or runs another command', () => {
  const defaults = [...Keys.byId.keys()].flatMap((id) =>
    (Keys.commandById(id)?.def ?? []).map((key) => ({ id, key })),
  );
  expect(defaults.filter(({ id, key }) => match(key) !== id || Keys.RESERVED.includes(key))).toEqual([]);
});

test('the keys written in labels and tooltips are the default ones, in every language', () => {
  const rows = SECTIONS.flatMap((section) => section.rows).map(({ label, command = '' }) => [label, command]);
  const buttons = [...document.querySelectorAll<HTMLElement>('[data-act][data-i18n-title]')].map(
    ({ dataset }) => [dataset.i18nTitle!, dataset.act!],
  );
  const wrong = I18N.SUPPORTED.flatMap((lang) => {
    I18N.lang = lang;
    return [...rows, ...buttons].flatMap(([text, id]) => {
      const inBrackets = I18N.t(text as TextKey).match(/\([^()]+\)/g) ?? [];
      const keys = inBrackets.flatMap((brackets) => _splitLabel(`Text ${brackets}`).key || []);
      const right = Keys.label(Keys.commandById(id)?.def[0] ?? '');
      return keys.filter((key) => key.toLowerCase() !== right.toLowerCase()).map((key) => `${text}: ${key}`);
    });
  });
  expect(wrong).toEqual([]);
});

test("a command's key, button and menu row do the same, and name the user's own key", () => {
  const [track] = S.project.tracks;
  const title = { ...S.makeClip(null, 0, 4), type: 'text' as const };
  track.clips = [title];
  Keys.addCustom('compound', 'F8');
  const openMenu = (): HTMLElement => {
    _clipContextMenu(new MouseEvent('contextmenu'), title, track);
    return find('#ctxMenu [data-act="compound"]');
  };
  expect(openMenu().querySelector('kbd')!.textContent).toBe('F8');
  expect(Keys.withKey('Convert (g) a title (or more)', 'compound')).toBe('Convert (F8) a title (or more)');
  for (const run of [
    () => press('G'),
    () => press('F8'),
    () => find('#btnCompound').click(),
    () => openMenu().click(),
  ]) {
    S.select([title.id]);
    run();
    expect(S.selectedClips()[0].clip.children).toHaveLength(1);
    S.undo();
  }
});

test('own combinations never take a key from another command', () => {
  expect(Keys.addCustom('save', 'S')).toEqual({ ok: false, why: 'conflict', other: 'split' });
  expect(Keys.addCustom('save', 'Ctrl+S')).toEqual({ ok: false, why: 'dup' });
  expect(Keys.addCustom('save', 'Tab')).toEqual({ ok: false, why: 'reserved' });
  expect(Keys.addCustom('esc', 'F9')).toEqual({ ok: false, why: 'empty' });
  const added = ['F5', 'Ctrl+K', 'K', 'J'].map((combination) => Keys.addCustom('save', combination).ok);
  expect(added).toEqual([true, true, true, false]);
  expect(settings.getItem('zx-shortcuts')).toBe('{"save":["F5","Ctrl+K","K"]}');
  // Only what types nothing works in a field.
  find('#name').focus();
  expect([press('K'), press('F5')]).toEqual([false, true]);
});

test('damaged settings cost no more than what is damaged', () => {
  const stored = {
    save: ['F5', 'F5', 7, 'Tab', 'K', 'J'],
    export: ['B', 'E'],
    esc: ['F9'],
    gone: ['F8'],
    open: 'F7',
    ['__proto__']: ['F6'],
  };
  settings.setItem('zx-shortcuts', JSON.stringify(stored));
  load();
  expect(Object.fromEntries(Keys.custom)).toEqual({ save: ['F5', 'F5', 'K'], export: ['B', 'E'] });
  expect(['B', 'E', 'K', 'F9'].map(match)).toEqual(['split', 'export', 'save', undefined]);
  expect(Keys.keyOf('export')).toBe('E');
  for (const damaged of ['{', 'null', '[[1]]', '"text"']) {
    settings.setItem('zx-shortcuts', damaged);
    load();
    expect(Keys.custom.size).toBe(0);
  }
});

test('the shortcuts window takes the next combination for a command, and nobody else sees it', async () => {
  const waiting = (): string | undefined => find('#keysTable .capturing')?.textContent ?? undefined;
  const add = (id: string): void => find(`[data-add="${id}"]`).click();
  find('#btnShortcuts').click();
  add('export');
  press('Shift');
  expect(waiting()).toContain('press a key combination');
  press('Ctrl+S');
  expect(notice()).toBe('Ctrl+S is already assigned: Save the project');

  add('export');
  press('Ctrl+K');
  expect([waiting(), notice()]).toEqual([undefined, '⌨️ Shortcut Ctrl+K added: Export the film']);
  add('open');
  const remove = find('#keysTable .own button');
  remove.focus();
  remove.click();
  expect([waiting(), Keys.custom.size]).toEqual([undefined, 0]);
  expect(document.activeElement).toBe(find('[data-add="export"]'));
  add('open');
  press('Escape');
  expect(waiting()).toBeUndefined();

  I18N.lang = 'es';
  add('open');
  press('Ctrl+Shift+Z');
  expect(notice()).toBe('Ctrl+Mayús+Z ya está asignado: Rehacer');
  closeDialog('shortcutsModal');
  await new Promise((resolve) => setTimeout(resolve));
  expect(save).not.toHaveBeenCalled();
});
