// The headers left of the tracks.
import { icon, type IconName } from '../../base/window/icons';
import { redraw } from '../../base/redraw';
import { el, nameAfter, textEl } from '../../base/window/elements';
import { looksSame } from '../../base/window/tooltips';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { TimelineTrack, TrackType } from '../../model/types';
import { Playback } from '../../playback/playback';
import { _trackDragStart } from '../gestures/header-drag';
import { showIn, trackBox } from './rows';
import { state } from '../state';
import { _trackMenu } from '../menus/track-menu';
import { renameTrack } from '../menus/track-name';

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
  const button = el('button', 'icon-btn');
  button.title = I18N.t(title);
  const show = (): void => {
    button.classList.toggle('on', track[flag]);
    button.replaceChildren(icon(track[flag] ? on : off));
  };
  show();
  button.addEventListener('click', () => {
    track[flag] = !track[flag];
    show();
    if (flag === 'muted') Playback.refreshGains();
    redraw('timeline', 'frame');
  });
  return button;
}

function header(track: TimelineTrack): HTMLElement {
  const isFixed = S._trkGrupa(track) === 1;
  const head = trackBox(track, 'track-head');
  head.classList.toggle('fixed', isFixed);
  head.title = I18N.t(isFixed ? 'tl.trackBgTip' : 'tl.trackMoveTip');
  const name = textEl('span', 'track-name', track.name);
  name.title = track.name + I18N.t('tl.renameHint');
  name.addEventListener('dblclick', () => renameTrack(track, name));
  head.append(
    icon(trackIcon(track)),
    name,
    flagButton(track, 'locked', 'tl.lockTitle', ['lock-open', 'lock']),
  );
  if (track.type !== 'audio') head.append(flagButton(track, 'hidden', 'tl.hideTitle', ['eye', 'eye-off']));
  head.append(flagButton(track, 'muted', 'tl.muteTitle', ['volume-2', 'volume-x']));
  nameAfter(track.name, head.querySelectorAll('button'));
  head.addEventListener('pointerdown', (event) => _trackDragStart(event, track, head));
  head.addEventListener('contextmenu', (event) => _trackMenu(event, track));
  return head;
}

let heads = new Map<TimelineTrack, HTMLElement>();

/**
 * Headers that would look the same stay, with the keyboard's focus and a button that is just being pressed. One that is
 * being named or moved stays until the user lets go, which draws them again.
 */
export function renderHeaders(): void {
  const { headers } = state.els;
  if (headers.querySelector('input, .dragging')) return;
  const before = heads;
  heads = new Map(
    S.project.tracks.map((track) => {
      const fresh = header(track);
      const old = before.get(track);
      return [track, old && looksSame(old, fresh) ? old : fresh];
    }),
  );
  showIn(headers, [...heads.values()]);
}
