// Makes a new widget of the selected clips.
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { withoutEnding } from '../../base/values/paths';
import { I18N } from '../../i18n/i18n';
import { toMilliseconds } from '../../model/clips/clip-times';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { _elementInfo } from '../../panels/element-info';
import { mediaOf } from '../../playback/frames';
import { SHORTEST } from './collect';
import { _enter, mayEnter } from './enter';
import { typeOfLayer } from './layers';
import { freeName, skippedText, _slug } from './names';
import { soundOf } from './sounds';
import type { MadeSound, MadeWidget } from './state';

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
  const sources = new Map<string, string>();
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
    const start = toMilliseconds(clip.start - t0);
    const layer: Clip = { ...deepClone(clip), id, start, follow: null };
    delete layer.groupId;
    delete layer._logo;
    clips.push(layer);
    sources.set(id, clip.id);
  }
  if (clips.length === 0) return U.toast(t('pwe.nothingUsable'), true);
  _enter({
    def: newWidget(Math.max(...clips.map(endOf)), sounds),
    target: null,
    wymiana: { ids: sources, t0 },
    slotMedia: {},
    clips,
  });
  if (skipped.length > 0) U.toast(skippedText(skipped), true);
}
