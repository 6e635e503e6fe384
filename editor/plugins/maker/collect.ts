// Makes a widget's definition of the clips on the timeline and the settings beside them.
import type {
  WidgetDefinition,
  WidgetLayer,
  WidgetParam,
  WidgetSound,
  WidgetToSave,
} from '../../../common/bridge';
import { isPicture } from '../../../common/plugins/entries';
import { deepClone } from '../../base/values/deep-clone';
import { I18N } from '../../i18n/i18n';
import { toMilliseconds } from '../../model/clips/clip-times';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _elementInfo } from '../../panels/element-info';
import { mediaOf } from '../../playback/frames';
import { withLut } from '../registry/complete-clip';
import { adoptFilms, typeOfLayer, _warstwyEdycji } from './layers';
import { nameOfLayer, skippedText } from './names';
import { packagePath } from './package-pictures';
import { packer, type Packer } from './packing';
import { soundOf } from './sounds';
import { editProject, type MadeSound, markerOf, state } from './state';

interface Collected {
  widget: WidgetDefinition;
  /** Files of the library that the plugin gets. */
  assets: WidgetToSave['assets'];
  /** What the user must know about it. */
  ostrzezenia: string[];
}

/** Belong to a film, or to the clip's source there. */
const LEFT_BEHIND = [
  'id',
  'mediaId',
  'name',
  'groupId',
  'follow',
  'children',
  'detached',
  'audioOnly',
  'freeze',
  'reversed',
  'reverse',
  'stabilized',
  'stab',
  'bgRemove',
  'bgAI',
  '_layer',
  '_trackType',
  '_trackId',
  '_logo',
  '_turned',
  '_hides',
];
const OF_FILMS = ['in', 'speed', 'volume', 'audio'];

/** Seconds; no widget is shorter. */
export const SHORTEST = 0.2;
/** Seconds; a layer that ends so near to the widget's end lasts as long as it does. */
const SAME = 0.001;

function templateOf(clip: Clip, type: WidgetLayer['clip']['type'], dur: number): WidgetLayer['clip'] {
  const template: Record<string, unknown> = { ...deepClone(clip), type };
  for (const field of [...LEFT_BEHIND, ...(type === 'video' ? [] : OF_FILMS)]) delete template[field];
  // 0 means the whole widget, however long that is.
  if (clip.start === 0 && Math.abs(clip.duration - dur) < SAME) template.duration = 0;
  return withLut(template as WidgetLayer['clip']);
}

const isParam = (key: string | null, type: WidgetParam['type']): boolean =>
  state._ed!.def.params.some((param) => param.key === key && param.type === type);

interface Work {
  /** The widget's length. */
  dur: number;
  packed: Packer;
  ostrzezenia: string[];
  /** Names of the clips that no widget can have. */
  skipped: string[];
  /** What layers show until the widget's user chooses another picture, by the parameters for that. */
  defaults: Map<string, string>;
}

/** The picture of a layer: one that the widget's user chooses, one of the plugin, or a file that comes into it. */
function pictureOf(
  clip: Clip,
  media: MediaItem | undefined,
  { packed, ostrzezenia, defaults }: Work,
): Partial<WidgetLayer> | null {
  const { slot, name } = markerOf(clip);
  const isChosen = isParam(slot, 'image');
  const isFile = media && isPicture(media.path);
  const asset = packagePath(clip.mediaId) ?? (isFile && packed.add(media.path, 'img', media.name, 'obraz'));
  if (asset && !isChosen) return { asset };
  if (asset) defaults.set(slot!, asset);
  else if (media) ostrzezenia.push(I18N.t('pwe.badImage', { name: media.name }));
  else if (!isChosen) ostrzezenia.push(I18N.t('pwe.missingImage', { name }));
  return isChosen ? { slot: slot! } : null;
}

function layerOf(clip: Clip, work: Work): WidgetLayer[] {
  const media = mediaOf(clip);
  const type = typeOfLayer(clip);
  if (!type) {
    work.skipped.push(_elementInfo(clip, media).name);
    return [];
  }
  const { name, slot, repeat, behaviors, hidden } = markerOf(clip);
  const picture = type === 'image' ? pictureOf(clip, media, work) : {};
  if (!picture) return [];
  return [
    {
      id: clip.id,
      name: name || nameOfLayer(clip),
      clip: templateOf(clip, type, work.dur),
      ...picture,
      ...(type === 'video' && { slot: slot! }),
      ...(repeat && isParam(repeat.param, 'list') && { repeat }),
      ...(behaviors.length > 0 && { behaviors }),
      ...(hidden && { hidden }),
    },
  ];
}

/** Those of the settings window, and what lies on audio tracks. */
function soundsOf({ packed, skipped }: Work): WidgetSound[] {
  const sounds: MadeSound[] = [...state._ed!.def.sounds];
  const tracks = editProject().tracks.filter(({ type }) => type === 'audio');
  for (const clip of tracks.flatMap(({ clips }) => clips)) {
    const media = S.mediaById(clip.mediaId);
    const sound = soundOf(clip, media, 0);
    if (sound) sounds.push(sound);
    else skipped.push(_elementInfo(clip, media).name);
  }
  return sounds.flatMap(({ asset, at, volume, _src, _name = '' }) => {
    const file = _src ? packed.add(_src, 'snd', _name, 'dzwiek') : asset;
    return file ? [{ asset: file, at, volume }] : [];
  });
}

export function zbierz(): Collected {
  const ed = state._ed!;
  adoptFilms(ed);
  const clips = _warstwyEdycji();
  const dur = Math.max(SHORTEST, toMilliseconds(Math.max(0, ...clips.map(endOf))));
  const time = { ...ed.def.time, dur, in: Math.min(ed.def.time.in, dur) };
  time.out = Math.min(time.out, dur - time.in);
  const work: Work = { dur, packed: packer(), ostrzezenia: [], skipped: [], defaults: new Map() };
  const layers = clips.flatMap((clip) => layerOf(clip, work));
  const sounds = soundsOf(work);

  const { ostrzezenia, skipped, packed, defaults } = work;
  const isThere = ({ layer }: { layer: string }): boolean => layers.some(({ id }) => id === layer);
  const { bindings, states } = ed.def;
  if (![...bindings, ...states].every(isThere)) ostrzezenia.push(I18N.t('pwe.droppedRefs'));
  if (skipped.length > 0) ostrzezenia.push(skippedText(skipped));
  const widget: WidgetDefinition = {
    ...ed.def,
    id: ed.target?.widgetId ?? ed.def.id,
    time,
    params: ed.def.params.map((param) =>
      param.type === 'image' ? { ...param, default: defaults.get(param.key) ?? param.default } : param,
    ),
    layers,
    bindings: bindings.filter(isThere),
    states: states.filter(isThere),
    sounds,
  };
  return { widget: deepClone(widget), assets: packed.assets(), ostrzezenia };
}
