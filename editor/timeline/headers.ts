// The headers left of the tracks.
import { icon, type IconName } from '../base/icons';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N, type TextKey } from '../i18n/i18n';
import { S } from '../model/s';
import type { TimelineTrack, TrackType } from '../model/types';
import { trackBox } from './rows';
import { state } from './state';

/** The same drawings stand on the toolbar's buttons that add a track. */
const TRACK_ICO = { video: 'film', audio: 'music', text: 'type' } satisfies Record<TrackType, IconName>;

const trackIcon = (track: TimelineTrack): IconName =>
  S.isLogoTrack(track) ? 'stamp' : S.isBgTrack(track) ? 'palette' : TRACK_ICO[track.type];

/** The flags aren't edits of their own: they go back with the next undo of an edit. */
function flagButton(
  track: TimelineTrack,
  flag: 'locked' | 'hidden' | 'muted',
  title: TextKey,
  [off, on]: [IconName, IconName],
): HTMLElement {
  const button = U.el('button', 'icon-btn');
  button.classList.toggle('on', track[flag]);
  button.title = I18N.t(title);
  button.append(icon(track[flag] ? on : off));
  button.addEventListener('click', () => {
    track[flag] = !track[flag];
    redraw('timeline', 'frame');
  });
  return button;
}

function header(track: TimelineTrack): HTMLElement {
  const head = trackBox(track, 'track-head');
  head.classList.toggle('fixed', S._trkGrupa(track) === 1);
  const name = U.el('span', 'track-name');
  name.textContent = track.name;
  name.title = track.name;
  head.append(
    icon(trackIcon(track)),
    name,
    flagButton(track, 'locked', 'tl.lockTitle', ['lock-open', 'lock']),
  );
  if (track.type !== 'audio') head.append(flagButton(track, 'hidden', 'tl.hideTitle', ['eye', 'eye-off']));
  head.append(flagButton(track, 'muted', 'tl.muteTitle', ['volume-2', 'volume-x']));
  // not built yet: renaming, moving and the track's menu; sound that obeys the mute button at once
  return head;
}

export function renderHeaders(): void {
  state.els.headers.replaceChildren(...S.project.tracks.map(header));
}
