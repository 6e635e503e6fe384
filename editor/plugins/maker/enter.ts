// Opens the widget editor: with the selected clips as layers, or with a widget that the user has made before.
import type { WidgetDefinition } from '../../../common/bridge';
import { own } from '../../../common/records';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { _elementInfo } from '../../panels/element-info';
import { resolve } from '../clip/resolve';
import type { Plugin } from '../plugins';
import { adoptFilms, mediaOf, typeOfLayer } from './layers';
import { freeName, nameOfLayer, _slug, withoutEnding } from './names';
import { _tmpObraz } from './package-pictures';
import { soundOf } from './sounds';
import { type EditRecord, type LayerMarker, type MadeSound, type MadeWidget, markerOf, state } from './state';
import { openInstead } from './switch';

const SHORTEST = 0.2;

/** The user has been told why not. */
async function mayEnter(): Promise<boolean> {
  if (state.active) {
    U.toast(I18N.t('pwe.alreadyEditing'), true);
    return false;
  }
  if (state.isBusy()) return false;
  await state.keepFilm();
  return true;
}

type Opened = Pick<EditRecord, 'def' | 'target' | 'wymiana' | 'slotMedia'> & {
  /** The lowest first. */
  clips: Clip[];
  markers?: Map<string, LayerMarker>;
};

/** Names like "Logo" mark tracks that keep to themselves. */
function trackOf(clip: Clip): TimelineTrack {
  const track = { ...S.makeTrack('text', markerOf(clip).name || clip.id), clips: [clip] };
  return S.takesClips(track) ? track : { ...track, name: clip.id };
}

export function _enter({ clips, markers = new Map(), ...opened }: Opened): void {
  // A second project set aside would be the widget, and the film lost.
  if (state.active) return;
  const zmiany = opened.target ? 0 : 1;
  state._ed = { ...opened, layers: markers, copied: new Map(), zmiany, zapisano: false };
  for (const clip of clips) markerOf(clip).name ||= nameOfLayer(clip);
  openInstead(I18N.t('pwe.projectName'), clips.toReversed().map(trackOf));
  state.active = true;
  adoptFilms(state._ed);
  S.emit('change');
  state._ed.zmiany = zmiany;
  U.toast(`✏️ ${I18N.t('pwe.entered')}`);
}

/** In the order of drawing. */
const selected = (): ClipEntry[] =>
  S.project.tracks
    .toReversed()
    .flatMap((track) => track.clips.map((clip) => ({ clip, track })))
    .filter(({ clip }) => S.selection.includes(clip.id));

const BASES = { text: 'napis', shape: 'ksztalt', image: 'obraz', video: 'film', logic: 'rysunek' };

function newWidget(dur: number, sounds: MadeSound[]): MadeWidget {
  const { w, h } = S.canvasSize();
  return {
    id: '',
    name: { pl: I18N.t('pwe.newName') },
    description: null,
    icon: '🧩',
    group: null,
    canvas: [w, h],
    time: { dur: Math.max(SHORTEST, dur), in: 0, out: 0, mode: 'stretch' },
    place: 'keep',
    fitDuration: 'fixed',
    params: [],
    bindings: [],
    states: [],
    sounds,
  };
}

export async function createFromSelection(): Promise<void> {
  const { t } = I18N;
  if (!(await mayEnter())) return;
  const entries = selected();
  if (entries.length === 0) return U.toast(t('pwe.selectFirst'), true);
  const t0 = Math.min(...entries.map(({ clip }) => clip.start));
  const clips: Clip[] = [];
  const sources: Clip[] = [];
  const sounds: MadeSound[] = [];
  const skipped: string[] = [];
  for (const { clip, track } of entries) {
    const media = mediaOf(clip);
    const type = track.type === 'audio' || clip.audioOnly ? null : typeOfLayer(clip);
    if (type === null || media?._gif) {
      const sound = track.type === 'audio' && soundOf(clip, media, t0);
      if (sound) sounds.push(sound);
      else skipped.push(_elementInfo(clip, media).name);
      continue;
    }
    const name = type === 'image' && media ? withoutEnding(media.name) : BASES[type];
    const id = freeName(_slug(name, BASES[type]), (taken) => clips.some((other) => other.id === taken));
    const start = Math.round((clip.start - t0) * 1000) / 1000;
    const layer: Clip = { ...U.deepClone(clip), id, start, follow: null };
    delete layer.groupId;
    delete layer._logo;
    clips.push(layer);
    sources.push(clip);
  }
  if (clips.length === 0) return U.toast(t('pwe.nothingUsable'), true);
  const list = skipped.slice(0, 3).join(', ');
  _enter({
    def: newWidget(Math.max(...clips.map(endOf)), sounds),
    target: null,
    wymiana: { ids: sources.map(({ id }) => id), t0 },
    slotMedia: {},
    clips,
  });
  if (skipped.length > 0) U.toast(t('pwe.skipped', { n: skipped.length, list }), true);
}

/** `instance` is a clip that shows it, with the films that were chosen there. */
export async function editWidget(plugin: Plugin, widgetId: string, instance?: Clip): Promise<void> {
  const found = own(plugin.widgets, widgetId) as WidgetDefinition | undefined;
  if (!found || !(await mayEnter())) return;
  const { layers, ...def } = U.deepClone(found);
  const chosen = def.params.flatMap(({ key, type }) => {
    const value = type === 'media' ? own(instance?.pw?.params, key) : null;
    return value ? [[key, U.deepClone(value)]] : [];
  });
  const slotMedia = Object.fromEntries(chosen) as Record<string, unknown>;
  const markers = new Map<string, LayerMarker>();
  const clips = layers.map((layer): Clip => {
    const { id, name, slot = null, repeat = null, behaviors = [], hidden = false } = layer;
    markers.set(id, { name, slot, repeat, behaviors, hidden });
    const clip = layer.clip as unknown as Clip;
    // A layer whose picture the user chooses shows what comes with it.
    const param = def.params.find(({ key, type }) => type === 'image' && key === slot);
    const asset = layer.asset ?? (param?.default as string | undefined);
    const path = asset && own(plugin.sciezki, asset);
    const film = clip.type === 'video' && slot ? own(slotMedia, slot) : null;
    return {
      ...clip,
      id,
      duration: clip.duration > 0 ? clip.duration : def.time.dur - clip.start,
      mediaId: typeof path === 'string' ? _tmpObraz(path, asset!, plugin.klucz) : null,
      ...(film as Pick<Clip, 'mediaId' | 'in'> | null),
    };
  });
  const sounds = def.sounds.map((sound) => ({ ...sound, _name: sound.asset.replace(/^assets\//, '') }));
  const target = { folder: plugin.folder!, widgetId };
  _enter({ def: { ...def, sounds }, target, wymiana: null, slotMedia, clips, markers });
}

export async function editInstance(clip: Clip): Promise<void> {
  const resolved = resolve(clip);
  if (resolved?.plugin.zrodlo === 'dev') return editWidget(resolved.plugin, resolved.def.id, clip);
  U.toast(I18N.t(state.active ? 'pwe.alreadyEditing' : 'pwe.onlyDev'), true);
}

/** A new layer above all others. */
export function addLayer(clip: Clip, name: string): void {
  S.beginChange();
  markerOf(clip).name = name;
  S.project.tracks.unshift(trackOf(clip));
  S.commitAfter();
  S.select([clip.id]);
  redraw('timeline', 'frame');
}
