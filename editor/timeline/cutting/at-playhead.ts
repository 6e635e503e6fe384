// Cuts and trims clips at the playhead.
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { _splitClipAt, SHORTEST_PIECE, trimStart } from './cut';
import { _targets, sayWhyNot } from '../edits/groups';
import { straddles } from '../placing/overlap';

/** With a selection the playhead may well stand on a clip, but on another one. */
const hint = (usual: TextKey): TextKey => (S.selectedClips().length > 0 ? 'tl.setPlayheadOnSelected' : usual);

export function splitAtPlayhead(): void {
  const time = Playback.editTime();
  const targets = _targets().filter(({ clip }) => straddles(clip, time, SHORTEST_PIECE));
  if (targets.length === 0) return sayWhyNot(hint('tl.setPlayheadOnClipToSplit'));
  const pieces = S.edit(() => targets.map(({ clip, track }) => _splitClipAt(clip, track, time)));
  S.select(pieces.map(({ id }) => id));
  U.toast(pieces.length > 1 ? I18N.t('tl.splitCount', { n: pieces.length }) : I18N.t('tl.split'));
}

/** "L" takes away what lies before the playhead, "R" what follows it; no other clip moves. */
export function trimToPlayhead(side: 'L' | 'R'): void {
  const time = Playback.editTime();
  const targets = _targets().filter(({ clip }) => straddles(clip, time));
  if (targets.length === 0) return sayWhyNot(hint('tl.setPlayheadOnClip'));
  S.edit(() => {
    for (const { clip } of targets) {
      if (side === 'L') trimStart(clip, time);
      else clip.duration = time - clip.start;
    }
  });
  U.toast(I18N.t(side === 'L' ? 'tl.trimmedLeft' : 'tl.trimmedRight'));
}
