// The panel of backgrounds; a click puts one below the film, from the playhead on.
import { onClick } from '../../base/window/pointer';
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { byId, el, field, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { Bg, type BgPreset } from '../../image/backgrounds/bg';
import { endOf, type Span } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { BgSpec, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { resolveOverlap } from '../../timeline/placing/overlap';
import { addClip } from '../../timeline/placing/track-clips';
import { fillGrid, heading, recentHeading } from '../looks/look-tiles';

/** Seconds of a background that begins where the film is over. */
const BEYOND_FILM = 5;
/** Shorter gaps between backgrounds are passed over, in seconds. */
const LEAST_GAP = 0.5;

/** The first free place from `time` on, up to the next background or the end of the film. */
function freePlace(track: TimelineTrack, time: number): Span {
  const place = { start: Math.max(0, time), duration: LEAST_GAP };
  resolveOverlap(track, place);
  const following = track.clips.map(({ start }) => start).filter((start) => start >= endOf(place));
  const end = Math.min(...following, Math.max(S.totalDuration(), place.start + BEYOND_FILM));
  return { start: place.start, duration: end - place.start };
}

function addBgTrack(): TimelineTrack {
  const track = S.makeTrack('video', I18N.t('bg.trackName'));
  track.role = 'bg';
  S.project.tracks.push(track);
  return track;
}

function add(spec: BgSpec = {}): void {
  const time = Playback.editTime();
  const isShown = (track: TimelineTrack) => track.type === 'video' && S.isBgTrack(track) && !track.hidden;
  const clip = S.makeClip(null, time, 0);
  clip.type = 'bg';
  clip.bg = { kind: 'gradient', ...deepClone(spec) };
  S.edit(() => {
    const track = S.project.tracks.find(isShown) ?? addBgTrack();
    Object.assign(clip, freePlace(track, time));
    addClip(track, clip);
  });
  S.select([clip.id]);
  U.toast(`🎨 ${I18N.t('bg.added')}`);
}

function addFromControls(): void {
  const [c1, c2, kind, direction] = ['bgColor1', 'bgColor2', 'bgKind', 'bgAngle'].map(
    (id) => field(id).value,
  );
  if (kind === 'split') add(Bg.splitSpec(c1, c2, direction === '90'));
  else add({ kind: kind as BgSpec['kind'], c1, c2, angle: Number(direction) });
}

function _tile(preset: BgPreset, fav = false): HTMLElement {
  const tile = el('button', 'tile look-tile');
  const name = Bg.name(preset);
  tile.dataset.look = `b:${preset.id}`;
  tile.title = name;
  const picture = el('span', 'tile-pic');
  picture.style.background = Bg.tileCss(preset);
  tile.append(picture, textEl('span', 'tile-name', name));
  if (fav) tile.append(textEl('span', 'tile-fav', '❤'));
  onClick(tile, () => {
    add(preset.spec);
    Recent.push('bg', preset.id);
    renderPresets();
  });
  return tile;
}

function recentTiles(): HTMLElement[] {
  const ids = Recent.get('bg');
  if (ids.length === 0) return [];
  const presets = ids.flatMap((id) => Bg.PRESETS.find((preset) => preset.id === id) ?? []);
  return [
    recentHeading(),
    ...presets.map((preset) => _tile(preset, true)),
    heading(I18N.t('bg.allBackgrounds')),
  ];
}

/** Only while the panel is open, since its pictures take long: opening it calls this too. */
function renderPresets(): void {
  if (!byId('pane-bg').classList.contains('active')) return;
  fillGrid('bgPresets', [
    ...recentTiles(),
    ...Bg.PRESETS.flatMap((preset, i) => {
      const { group } = preset;
      const isFirst = group && group !== Bg.PRESETS[i - 1]?.group;
      return isFirst ? [heading(I18N.t(`bg.group.${group}`)), _tile(preset)] : [_tile(preset)];
    }),
  ]);
}

const init = (): void => byId('bgAdd').addEventListener('click', addFromControls);

export const BgPane = { init, renderPresets };
