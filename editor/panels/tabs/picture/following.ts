// Ties a clip to the movement of another one.
import { I18N, type TextKey } from '../../../i18n/i18n';
import { endOf } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { _elementInfo } from '../../element-info';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow, _select, type Option } from '../../kit/simple';
import { Tracker } from '../../../tracking/tracker';
import type { Shown } from '../tab';

const LABEL_LENGTH = 30;

/**
 * The mark counts towards the limit: '🅃 ' takes three of the 30 UTF-16 units, which leaves 27 for
 * a title's name. Longer names are cut without an ellipsis.
 */
function labelOf(clip: Clip): string {
  const { name } = _elementInfo(clip, S.mediaById(clip.mediaId));
  return `${clip.type === 'text' ? '🅃 ' : ''}${name}`.slice(0, LABEL_LENGTH);
}

/** What is seen at the same time. */
const leaders = (clip: Clip): Option[] =>
  S.project.tracks
    .filter(({ type }) => type !== 'audio')
    .flatMap(({ clips }) => clips)
    .filter((other) => other !== clip && S.overlaps(clip.start, endOf(clip), other))
    .map((other) => [other.id, labelOf(other)]);

/** Titles have a hint of their own. */
export function following(
  box: HTMLElement,
  shown: Shown,
  hint: TextKey = 'propHint.followVsTrackExplain',
): void {
  const { clip } = shown;
  const section = _section(box, `🎯 ${I18N.t('propSection.trackingObject')}`, 'Śledzenie obiektu');
  // The leaders are gathered when the panel is built. The entry for none has an empty id, which
  // the setter turns into null, so `follow` holds either a clip's id or null.
  _select(
    section,
    I18N.t('prop.followTarget'),
    [['', I18N.t('propOpt.emptyDash')], ...leaders(clip)],
    () => clip.follow,
    (id) => (clip.follow = id || null),
  );
  // The tracker is given the whole `shown`, the clip together with what the tab knows of it, not
  // just the clip.
  _btnRow(section, [[I18N.t('prop.btn.trackObjectRect'), () => Tracker.startPick(shown), 'accent']]);
  _hint(section, I18N.t(hint));
}
