// Puts new widgets on the timeline.
import { U } from '../../base/u';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { textTrackFor } from '../../timeline/placing/free-text-track';
import { addClip } from '../../timeline/placing/track-clips';
import { _videoAt } from './films';
import { available, KINDS, name } from './kinds';
import { _placeDefault } from './place';
import { makeTextData } from './record';
import type { CustomLook, WidgetClip, WidgetSettings } from './types';

/** Seconds; just after the playhead, where one film ends the next is seen. */
const JUST_AFTER = 0.001;
/** Seconds of a widget for which no film sets a length; a rest of film shorter than `LEAST` sets none. */
const USUAL = 10;
const LEAST = 1;

function lengthOf(id: string, w: WidgetSettings, start: number, film: Clip | null): number {
  const { dur } = KINDS[id];
  const fixed = typeof dur === 'function' ? dur(w) : dur;
  if (fixed) return fixed;
  const rest = film ? endOf(film) - start : 0;
  return rest >= LEAST ? rest : USUAL;
}

/** At the playhead, as long as the film there goes on. Null when this version doesn't know the kind. */
export function add(id: string, look?: CustomLook): WidgetClip | null {
  if (!available(id)) return null;
  const start = Playback.editTime();
  const film = _videoAt(start + JUST_AFTER);
  const text = makeTextData(id, look);
  const duration = lengthOf(id, text.widget, start, film);
  const clip: WidgetClip = { ...S.makeClip(null, start, duration), type: 'text', text };
  S.edit(() => {
    addClip(textTrackFor(clip), clip);
    try {
      KINDS[id].onAdd?.(clip);
    } catch (error) {
      console.warn('widget onAdd:', error);
    }
    _placeDefault(clip);
  });
  S.select([clip.id]);
  openTab('text');
  U.toast(I18N.t('widget.added', { name: name(id) }));
  if (film && !Playback.playing) KINDS[id].afterAdd?.(clip);
  return clip;
}
