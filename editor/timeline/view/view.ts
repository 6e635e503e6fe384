// Draws the timeline from the model.
import { clamp } from '../../base/values/numbers';
import { byId, setSlider } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { ClipEntry, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { rowOf } from '../gestures/drag-blocks';
import { renderHeaders } from './headers';
import { updatePlayhead } from './playhead';
import { markSelected, renderTracks } from './rows';
import { renderRuler } from './ruler';
import { filmWidth, timeToX } from './scale';
import { state } from '../state';

function updateSelInfo(): void {
  const n = S.selectedClips().length;
  const info = byId('tlSelInfo');
  info.classList.toggle('dim', n === 0);
  info.classList.toggle('many', n > 1);
  byId('tlSelInfoTxt').textContent = n ? I18N.t('timeline.selInfo', { n }) : I18N.t('timeline.selInfoNone');
}

export function refreshSelection(): void {
  markSelected(S.selection);
  updateSelInfo();
}

function showZoom(): void {
  const rounded = Math.round(state.pxPerSec);
  setSlider(byId<HTMLInputElement>('zoomSlider'), rounded);
  byId('zoomVal').textContent = String(rounded);
}

/** What is drawn beyond the view on either side, as a share of its width: scrolling must meet no empty timeline. */
const AHEAD = 0.5;
/** Each step of a zoom draws everything anew; the rest follows when it has ended. */
const AHEAD_OF_ZOOM = 0.05;

function spanAround(scrollLeft: number, ahead: number): typeof state.drawn {
  const { clientWidth } = state.els.scroll;
  return { from: scrollLeft - ahead * clientWidth, to: scrollLeft + (1 + ahead) * clientWidth };
}

/** Where the view was drawn last. */
let drawnAt = 0;

/** Who is about to scroll says where to, so that the right part is drawn at once. */
export function render(scrollLeft = state.els.scroll.scrollLeft, after?: 'zoom'): void {
  drawnAt = scrollLeft;
  state.drawn = spanAround(scrollLeft, after ? AHEAD_OF_ZOOM : AHEAD);
  // The page's layout makes a short film as wide as the view; asking for that width here would cost a layout.
  state.els.content.style.width = `${filmWidth()}px`;
  renderRuler();
  renderTracks(after);
  renderHeaders();
  byId('tlHint').hidden = S.project.tracks.some(({ clips }) => clips.length > 0);
  updatePlayhead();
  updateSelInfo();
  showZoom();
}

/** Pixels of a clip from which it can be seen. */
const SEEN = 40;

/** Ids of the tracks and clips at the last redraw. */
let known = new Set<string>();

/** The clips that have just been added, which are selected then, and the track that is new. */
function takeAdded(): { clips: ClipEntry[]; track?: TimelineTrack } {
  const { tracks } = S.project;
  const before = known;
  known = new Set(tracks.map(({ id }) => id));
  for (const { clips } of tracks) for (const { id } of clips) known.add(id);
  return {
    clips: S.selectedClips().filter(({ clip }) => !before.has(clip.id)),
    track: tracks.find(({ id }) => !before.has(id)),
  };
}

/** As `render`, but what was added comes into view; of several clips one is enough. */
export function renderAndShowAdded(): void {
  const { scroll, ruler } = state.els;
  const { clips, track } = takeAdded();
  const { scrollLeft, clientWidth } = scroll;
  const isSeen = ({ clip }: ClipEntry): boolean => {
    const [from, to] = [timeToX(clip.start), timeToX(endOf(clip))];
    const seen = Math.min(to, scrollLeft + clientWidth) - Math.max(from, scrollLeft);
    return seen >= Math.min(SEEN, to - from);
  };
  const seen = clips.find(isSeen);
  const shown = seen ?? clips[0];
  if (shown && !seen) {
    const left = Math.max(0, timeToX(shown.clip.start) - clientWidth / 2);
    render(left);
    scroll.scrollLeft = left;
  } else render();
  Playback.cleanupUnused();
  const shownTrack = shown?.track ?? track;
  if (!shownTrack) return;
  const { offsetTop, offsetHeight } = rowOf(shownTrack);
  const [lowest, highest] = [offsetTop + offsetHeight - scroll.clientHeight, offsetTop - ruler.offsetHeight];
  scroll.scrollTop = clamp(scroll.scrollTop, lowest, highest);
}

/** Draws what has come near, well before it is seen. */
export function renderAhead(): void {
  const { scrollLeft } = state.els.scroll;
  const needed = spanAround(scrollLeft, AHEAD / 2);
  if (needed.from >= state.drawn.from && needed.to <= state.drawn.to) return;
  state.drawn = spanAround(scrollLeft, AHEAD);
  renderRuler();
  renderTracks('scroll');
}

/** A zoom scrolls too, to where it has drawn. */
export function renderScrolled(): void {
  const { scrollLeft } = state.els.scroll;
  // The browser rounds.
  if (Math.abs(scrollLeft - drawnAt) < 1) return;
  drawnAt = scrollLeft;
  renderAhead();
}
