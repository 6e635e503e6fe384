// Puts a widget in the place of the film: its layers are clips, each on a track of its own.
import { takeTyped } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip, TimelineTrack } from '../../model/types';
import { adoptFilms } from './layers';
import { nameOfLayer } from './names';
import { type EditRecord, type LayerMarker, markerOf, state } from './state';
import { openInstead } from './switch';

/** The user has been told why not. */
export async function mayEnter(): Promise<boolean> {
  if (state.active) {
    U.toast(I18N.t('pwe.alreadyEditing'), true);
    return false;
  }
  if (state.isBusy()) return false;
  takeTyped();
  await state.keepFilm();
  // The user may have begun something meanwhile.
  return !state.active && !state.isBusy();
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

/** A new layer above all others. */
export function addLayer(clip: Clip, name: string): void {
  S.edit(() => {
    markerOf(clip).name = name;
    S.project.tracks.unshift(trackOf(clip));
  });
  S.select([clip.id]);
}
