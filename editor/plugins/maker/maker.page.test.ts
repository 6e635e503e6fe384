import { beforeEach, expect, test, vi } from 'vitest';
import { drawn } from '../../../tests/page/panel';
import { widget } from '../../../tests/plugins/widget';
import type { HostApi, PluginApi, WidgetDefinition } from '../../../common/bridge';
import { ColorGrade } from '../../image/grading/color-grade';
import { S } from '../../model/s';
import type { Clip, ClipType, MediaItem } from '../../model/types';
import { Shapes } from '../../text/shapes/shapes';
import { TextClips } from '../../text/text-clips';
import { copySelected, duplicateSelected, pasteAtPlayhead } from '../../timeline/edits/clipboard';
import { pluginRows } from '../../timeline/menus/clip-menu';
import { instancesOf } from '../clip/instances';
import { Plugins } from '../plugins';
import { PWidget } from '../pwidget';
import { zbierz } from './collect';
import { editWidget } from './edit-widget';
import { createFromSelection } from './from-selection';
import { close } from './leave';
import { PWidgetEditor } from './maker';
import settings from './settings/settings-dialog.html?raw';
import { newLayerId } from './names';
import { openSettings } from './settings/window';
import { markerOf } from './state';
import { testOff, testOn } from './try-out';

const host = vi.hoisted(() => ({
  ask: vi.fn<HostApi['ask']>(),
  plugins: {
    list: vi.fn<PluginApi['list']>(),
    saveWidget: vi.fn<PluginApi['saveWidget']>(),
    createLogic: vi.fn<PluginApi['createLogic']>(),
  },
}));
vi.mock('../../base/bridge', () => ({ zx: host }));

Shapes.init();
TextClips.init();
PWidget.init();

const media = (path: string, type: MediaItem['type'], more: Partial<MediaItem> = {}): MediaItem =>
  ({
    id: path,
    path,
    name: path.slice(1),
    type,
    duration: 9,
    width: 300,
    height: 200,
    url: '',
    ...more,
  }) as MediaItem;

const shows = (path: string, start = 2, duration = 3): Clip =>
  S.makeClip(S.mediaById(path)!, start, duration);

const title = (words: string, start = 2): Clip => ({
  ...S.makeClip(null, start, 3),
  text: TextClips.makeTextData({ text: words }),
});

let film: Clip[];
beforeEach(() => {
  PWidgetEditor.forceExit();
  document.body.innerHTML = `${settings}<p id="pweBar"></p><select id="previewRatio"></select><p id="toast"></p>`;
  S._listeners = {};
  PWidgetEditor.wire();
  S.newProject();
  S.media = [
    media('/Żółw.png', 'image'),
    media('/Żółw.jpg', 'image'),
    media('/film.mp4', 'video', { hasAudio: true }),
    media('/ding.WAV', 'audio', { duration: 1 }),
    media('/song.m4a', 'audio'),
  ];
  Plugins.list = [];
  host.plugins.list.mockResolvedValue({ pluginy: [], dev: true });
  const [text, over, video, sound, sound2] = S.project.tracks;
  text.clips = [title('Hello')];
  over.clips = [shows('/Żółw.png')];
  video.clips = [shows('/film.mp4', 3)];
  sound.clips = [shows('/ding.WAV', 2.5, 1)];
  sound2.clips = [shows('/song.m4a')];
  film = S.project.tracks.flatMap(({ clips }) => clips);
});

async function make(...clips: Clip[]): Promise<void> {
  S.select(clips.map(({ id }) => id));
  await createFromSelection();
}

const collected = (): unknown[][] =>
  zbierz().widget.layers.map(({ id, name, slot, asset, clip: { start, duration } }) => [
    id,
    name,
    slot ?? asset,
    start,
    duration,
  ]);

test('the film comes back as it was, whatever happened to the widget', async () => {
  const { project, _undo } = S;
  const before = S.contentSig();
  await make(film[0]);
  S.edit(() => (S.project.tracks[0].clips[0].text!.content = 'Bye'));
  expect([S.project === project, S.contentSig(), S.usedMedia().size]).toEqual([false, before, 4]);
  // Nor can a second widget push the first one into the film's place.
  await createFromSelection();
  const changes = vi.fn();
  S.on('change', changes);
  PWidgetEditor.forceExit();
  expect([S.project === project, S._undo === _undo, S.selection, changes.mock.calls]).toEqual([
    true,
    true,
    [film[0].id],
    [],
  ]);
});

test('selected clips become layers, films get a parameter, and what doesn’t fit is named', async () => {
  S.project.tracks[1].clips.push(shows('/Żółw.jpg', 5));
  await make(...S.project.tracks.flatMap(({ clips }) => clips));
  expect(document.getElementById('toast')!.textContent).toBe('Skipped 1: song.m4a');
  const { widget: made, assets } = zbierz();
  expect(collected()).toEqual([
    ['film', 'Video (slot)', 'film1', 1, 3],
    ['zolw', 'zolw', 'assets/img/zolw.png', 0, 3],
    ['zolw-2', 'zolw-2', 'assets/img/zolw.jpg', 3, 3],
    ['napis', 'Hello', undefined, 0, 3],
  ]);
  expect([made.time.dur, made.params.map(({ key }) => key), made.sounds]).toEqual([
    6,
    ['film1'],
    [{ asset: 'assets/snd/ding.wav', at: 0.5, volume: 1 }],
  ]);
  expect(assets.map(({ src }) => src)).toEqual(['/Żółw.png', '/Żółw.jpg', '/ding.WAV']);
});

test('who can’t save a widget reads which pictures no plugin takes', async () => {
  S.media.push(media('/logo.svg', 'image'));
  S.project.tracks[1].clips = [shows('/logo.svg')];
  await make(...S.project.tracks[1].clips);
  PWidgetEditor._ed!.target = { folder: 'Mine', widgetId: 'mine' };
  Plugins.devMode = true;
  host.plugins.saveWidget.mockResolvedValueOnce({ ok: false, bledy: ['no layers'] });
  await PWidgetEditor.save();
  const reasons = document.querySelector<HTMLTextAreaElement>('.modal.open textarea')!.value;
  expect(reasons).toMatch(/“logo\.svg”.*PNG[^]*no layers/);
});

test('a picture that the widget’s user may change comes with it, unless no plugin takes it', async () => {
  S.media.push(media('/logo.svg', 'image'));
  const clips = [shows('/logo.svg'), shows('/Żółw.png')];
  S.project.tracks[1].clips = clips;
  await make(...clips);
  for (const id of ['logo', 'zolw']) {
    // Chosen when the layer had another picture.
    PWidgetEditor._ed!.def.params.push({ key: id, type: 'image', label: {}, default: 'assets/old.png' });
    markerOf({ id } as Clip).slot = id;
  }
  const { widget: made, assets, ostrzezenia } = zbierz();
  expect(made.layers.map(({ slot, asset }) => [slot, asset])).toEqual([
    ['logo', undefined],
    ['zolw', undefined],
  ]);
  expect(made.params.map((param) => param.default)).toEqual(['assets/old.png', 'assets/img/zolw.png']);
  expect(assets).toEqual([{ src: '/Żółw.png', as: 'assets/img/zolw.png' }]);
  expect(ostrzezenia).toEqual([expect.stringContaining('logo.svg')]);
});

test('a layer has its table of colours in every film, and its clips bring it along', async () => {
  const table = { size: 2, data: 'AAAA', name: 'Dusk' };
  film[1].grade.lutId = ColorGrade.addLut(table);
  await make(film[1]);
  const template = zbierz().widget.layers[0].clip;
  PWidgetEditor.forceExit();
  S.newProject();
  const clip = Plugins._uzupelnijKlip(template) as unknown as Clip;
  expect([ColorGrade.lutById(clip.grade.lutId), S.project.luts]).toMatchObject([table, []]);
  ColorGrade.keepLut(clip);
  expect(S.project.luts).toMatchObject([{ ...table, id: clip.grade.lutId }]);
});

test('what the user begins while the film is being saved keeps it open', async () => {
  const { isBusy, keepFilm } = PWidgetEditor;
  PWidgetEditor.keepFilm = async () => (PWidgetEditor.isBusy = () => true);
  await make(film[0]);
  Object.assign(PWidgetEditor, { isBusy, keepFilm });
  expect([PWidgetEditor.active, S._aside]).toEqual([false, []]);
});

test('the film’s widgets count as used while another one is made', async () => {
  const pw = { plugin: 'pl.x', version: '1.0.0', widget: 'a', params: {} };
  S.project.tracks[0].clips.push({ ...S.makeClip(null, 9, 1), type: 'pwidget', pw });
  await make(film[0]);
  expect(instancesOf('pl.x')).toHaveLength(1);
});

test('sounds alone make no widget', async () => {
  await make(film[3]);
  expect(PWidgetEditor.active).toBe(false);
});

test('the clip menu offers to make a widget of pictures, but not of sounds, backgrounds and widgets', () => {
  const { when } = pluginRows.find(({ label }) => label === 'ctx.pwCreate')!;
  const offers = (row: number, type: ClipType): boolean =>
    when!({ clip: { ...film[row], type }, track: S.project.tracks[row], media: undefined, several: false });
  expect([offers(0, 'text'), offers(2, 'video')]).toEqual([true, true]);
  expect([offers(0, 'pwidget'), offers(2, 'bg'), offers(3, 'video')]).toEqual([false, false, false]);
});

test('a layer as long as the widget grows with it; beginning and end fit into it', async () => {
  await make(film[0]);
  PWidgetEditor._ed!.def.time = { dur: 9, in: 2, out: 2, mode: 'loop' };
  expect([collected()[0][4], zbierz().widget.time]).toEqual([0, { dur: 3, in: 2, out: 1, mode: 'loop' }]);
});

test('a copied layer keeps its bindings, an undo takes none of them back, a deleted one loses them', async () => {
  await make(film[0]);
  const { def } = PWidgetEditor._ed!;
  const [layer] = S.project.tracks[0].clips;
  S.select([layer.id]);
  duplicateSelected();
  const bindings = () => zbierz().widget.bindings.length;
  def.bindings.push({ layer: layer.id, to: 'visible', from: 'progress' });
  markerOf(layer).hidden = true;
  duplicateSelected();
  expect([bindings(), S.project.tracks[0].clips.length]).toEqual([1, 3]);
  S.select([layer.id]);
  duplicateSelected();
  expect(bindings()).toBe(2);
  S.undo();
  S.undo();
  expect([bindings(), zbierz().widget.layers[0].hidden]).toEqual([1, true]);
  S.project.tracks[0].clips.shift();
  expect(zbierz().ostrzezenia).toEqual(['Bindings and states of removed layers were dropped']);
  // A new layer would take over what is left of them.
  expect(newLayerId('napis')).toBe('napis-2');
});

test('the test is a clip of the finished widget, and can’t be pasted into the film', async () => {
  await make(film[0]);
  const edited = S.project;
  await testOn();
  const [clip] = S.project.tracks[0].clips;
  expect([clip.type, clip.duration, PWidget.resolve(clip)?.def.layers.map(({ id }) => id)]).toEqual([
    'pwidget',
    3,
    ['napis'],
  ]);
  copySelected();
  testOff();
  expect([S.project === edited, Plugins.list, pasteAtPlayhead()]).toEqual([true, [], false]);
});

const saved = (def: WidgetDefinition) =>
  ({
    klucz: 'pl.x@dev:Mine',
    zrodlo: 'dev',
    folder: 'Mine',
    ok: true,
    wlaczony: true,
    manifest: { id: 'pl.x', version: '1.0.0', widgets: [def.id] },
    widgets: { [def.id]: def },
    tlumaczenia: {},
    logika: {},
    sciezki: {},
    bledy: [],
  }) as never;

test('the saved widget takes the place of its clips, and the film keeps its sound and what isn’t in it', async () => {
  await make(film[0], film[1], film[2], film[4]);
  S.project.tracks = S.project.tracks.filter(({ clips }) => clips[0]?.id !== 'zolw');
  PWidgetEditor._ed!.target = { folder: 'Mine', widgetId: 'mine' };
  Plugins.devMode = true;
  host.plugins.saveWidget.mockResolvedValueOnce({ ok: false, bledy: ['too bad'] });
  expect([await PWidgetEditor.save(), PWidgetEditor._ed!.zapisano]).toEqual([false, false]);
  host.plugins.saveWidget.mockImplementationOnce(async ({ widget: def }) => {
    host.plugins.list.mockResolvedValue({ pluginy: [saved(def)], dev: true });
    return { ok: true };
  });
  expect(await PWidgetEditor.save()).toBe(true);
  host.ask.mockResolvedValueOnce(true);
  await close();
  const placed = () =>
    S.project.tracks.flatMap(({ clips }) => clips.map(({ type, start }) => `${type} ${start}`));
  expect(placed()).toEqual(['pwidget 2', 'image 2', 'audio 2.5', 'audio 2', 'video 3']);
  const [clip] = S.project.tracks[0].clips;
  expect([clip.duration, clip.pw!.params]).toEqual([4, { film1: { mediaId: '/film.mp4', in: 0 } }]);
  S.undo();
  expect(placed()).toEqual(['text 2', 'image 2', 'video 3', 'audio 2.5', 'audio 2']);
});

test('clips in which censors hide something stay in the film', async () => {
  film[2]._hides = [{ by: 'censor', of: [], isRound: false, at: [[0, 1, 0, 0, 1, 0, 0]] }];
  /** The widget is saved without the layers of these clips. */
  const isReplaced = async (...left: Clip[]): Promise<boolean> => {
    await make(film[0], film[2]);
    const ed = PWidgetEditor._ed!;
    const gone = [...ed.wymiana!.ids].flatMap(([layer, id]) =>
      left.some((clip) => clip.id === id) ? layer : [],
    );
    S.edit(() => (S.project.tracks = S.project.tracks.filter(({ clips }) => !gone.includes(clips[0]?.id))));
    const made = zbierz().widget;
    // Nobody's censors lie over the film that another user chooses in it.
    expect(JSON.stringify(made)).not.toContain('_hides');
    Plugins.list = [saved({ ...made, id: 'mine' })];
    Object.assign(ed, { target: { folder: 'Mine', widgetId: 'mine' }, zapisano: true, zmiany: 0 });
    host.ask.mockReset().mockResolvedValueOnce(true);
    await close();
    return S.project.tracks.some(({ clips }) => clips.some(({ type }) => type === 'pwidget'));
  };
  expect(await isReplaced()).toBe(false);
  expect(document.getElementById('toast')!.textContent).toContain('The clips stay in the film');
  expect(await isReplaced(film[2])).toBe(true);
});

test('a new script is saved with its widget', async () => {
  await make(film[0]);
  const ed = PWidgetEditor._ed!;
  ed.target = { folder: 'Mine', widgetId: 'mine' };
  host.plugins.createLogic.mockResolvedValue({ ok: true });
  host.plugins.saveWidget.mockResolvedValue({ ok: true });
  openSettings();
  const press = (text: string): void =>
    [...document.querySelectorAll<HTMLElement>('#pweModal button')]
      .find(({ textContent }) => textContent === text)!
      .click();
  press('Logic');
  press('Create logic file');
  await vi.waitFor(() => expect(ed.zapisano).toBe(true));
  await Plugins.whenReady();
  await drawn();
  expect([ed.def.logic, ed.zmiany]).toEqual(['logic/mine.js', 0]);
});

test('a film that is gone from the library leaves its layer in the widget', async () => {
  const slot = { key: 'film1', type: 'media' as const, accept: 'any' as const, label: {}, default: null };
  const layers = [
    { id: 'a', name: 'A', slot: 'film1', clip: { type: 'video' as const, start: 0, duration: 0 } },
  ];
  const plugin = saved(widget({ id: 'mine', layers, params: [slot] }));
  const edit = async (mediaId: string): Promise<unknown[]> => {
    const pw = { plugin: 'pl.x', version: '1.0.0', widget: 'mine', params: { film1: { mediaId, in: 0 } } };
    await editWidget(plugin, 'mine', { ...S.makeClip(null, 0, 1), pw });
    const [[id, , shows]] = collected();
    PWidgetEditor.forceExit();
    return [id, shows];
  };
  // A picture in a film's place doesn't become part of the widget either.
  for (const id of ['/gone.mp4', '/Żółw.png']) expect(await edit(id)).toEqual(['a', 'film1']);
});

test('a widget that was opened and not touched closes without a question', async () => {
  const layers = [{ id: 'a', name: 'A', clip: { type: 'text' as const, start: 0, duration: 0, text: {} } }];
  const [plugin] = [saved(widget({ id: 'mine', layers })) as Parameters<typeof editWidget>[0]];
  Plugins.list = [plugin];
  await editWidget(plugin, 'mine');
  expect(S.project.tracks[0].clips[0]).toMatchObject({ id: 'a', duration: 5 });
  host.ask.mockClear();
  await close();
  expect([PWidgetEditor.active, host.ask.mock.calls]).toEqual([false, []]);

  // Saved, it would lack what its maker wrote with a slip.
  plugin.bledy = ['widgets/other.json: canvas', 'widgets/mine.json: bindings[0].to'];
  host.ask.mockResolvedValueOnce(false);
  await editWidget(plugin, 'mine');
  expect([PWidgetEditor.active, host.ask.mock.calls.length]).toEqual([false, 1]);
});
