// Puts the sounds of a widget on audio tracks, where they are clips like all others.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { addLayer, hasRoom } from '../../timeline/placing/free-layer';
import { watchCuts } from '../../timeline/placing/pieces';
import { addClip } from '../../timeline/placing/track-clips';
import { PWEngine } from '../engine/pw-engine';
import type { SoundMoment } from '../engine/types';
import { resolve } from './resolve';

const SHORTEST = 0.05;
/** Seconds; two sounds so near to each other are the same one. */
const SAME = 0.001;
const isSame = (a: number, b: number): boolean => Math.abs(a - b) < SAME;

const soundsOf = (clip: Clip): SoundMoment[] => {
  const resolved = resolve(clip);
  return resolved ? PWEngine.sounds(resolved.def, clip) : [];
};

/** The library's copy of a sound of the package; null when there can't be one. */
async function mediaOf(klucz: string, rel: string): Promise<MediaItem | null> {
  const path = await zx.plugins.soundFile({ klucz, rel, projectPath: S.projectPath });
  if (!path) return null;
  return Media.entryOf(path);
}

async function filesOf(klucz: string, sounds: SoundMoment[]): Promise<Map<string, MediaItem>> {
  const files = new Map<string, MediaItem>();
  for (const asset of new Set(sounds.map((sound) => sound.asset))) {
    const media = await mediaOf(klucz, asset).catch((error: unknown) => {
      console.warn(`${asset} of a plugin can't be used:`, error);
      return null;
    });
    if (media) files.set(asset, media);
  }
  return files;
}

/** Whether the file begins there already: the user may ask twice. */
const isThere = (media: MediaItem, start: number): boolean =>
  S.project.tracks.some(({ clips }) =>
    clips.some(({ mediaId, start: at }) => mediaId === media.id && isSame(at, start)),
  );

/** A track for sound effects comes first; the caller holds the edit. */
function trackFor(clip: Clip): TimelineTrack {
  const free = S.project.tracks.filter((track) => track.type === 'audio' && hasRoom(track, clip));
  const found = free.find(({ name }) => /sfx/i.test(name)) ?? free[0];
  if (found) return found;
  return Object.assign(addLayer('audio', S.project.tracks.length), { name: 'SFX' });
}

/** Without `isQuiet` the user is told when there are none. */
export async function addSounds(clipId: string, isQuiet = false): Promise<void> {
  const clip = S.findClip(clipId)?.clip;
  const resolved = clip && resolve(clip);
  if (!resolved) return;
  const pieces = watchCuts([clip]);
  const files = await Media.beforeEdit(filesOf(resolved.plugin.klucz, soundsOf(clip)));
  if (!files) return;

  // The user went on editing.
  const now = [...pieces().keys()].filter(({ id }) => S.findClip(id));
  const wanted = now.flatMap((piece) =>
    soundsOf(piece).map((sound) => ({ ...sound, start: piece.start + sound.t })),
  );
  if (wanted.length === 0 && now.length > 0 && !isQuiet) U.toast(I18N.t('pwidget.noSounds'));
  const missing = wanted.flatMap(({ asset, start, volume }, i) => {
    const media = files.get(asset);
    // Where the widget is cut, both pieces sound.
    const isTold = wanted.slice(0, i).some((one) => one.asset === asset && isSame(one.start, start));
    return media && !isTold && !isThere(media, start) ? [{ media, start, volume }] : [];
  });
  if (missing.length > 0) {
    S.edit(() => {
      for (const { media, start, volume } of missing) {
        const sound = { ...S.makeClip(media, start, Math.max(SHORTEST, media.duration || 1)), volume };
        addClip(trackFor(sound), sound);
      }
    });
  }
  if (missing.length > 0 || (wanted.length > 0 && !isQuiet))
    U.toast(`🔊 ${I18N.t('pwidget.soundsAdded', { n: missing.length })}`);
}
