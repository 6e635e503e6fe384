// The moments that a widget's settings hold: as sounds, and as marks on the timeline.
import type { WidgetDefinition, WidgetSound } from '../../../common/bridge';
import { own } from '../../../common/records';
import { wholeOf } from './instance';
import { invTime } from './time-map';
import type { Instance, Marker, SoundMoment, Values } from './types';
import { params } from './values';

/** Seconds that rounding may cost. */
const EDGE = 1e-6;
/** Seconds before the widget's end at which it sounds when it has no end of its own. */
const LAST = 0.001;

function momentsOf({ at }: WidgetSound, { time }: WidgetDefinition, P: Values, d: number): unknown[] {
  if (typeof at === 'number') return [invTime(time, d, at)];
  if (at === 'start') return [0];
  if (at === 'end') return [Math.max(0, d - Math.max(time.out, LAST))];
  const [key, field] = at.slice(at.indexOf(':') + 1).split('.');
  const list = own(P, key);
  if (!Array.isArray(list)) return [];
  return field ? list.map((item) => own(item, field)) : list;
}

/** When the widget sounds within its clip. */
export function sounds(def: WidgetDefinition, instance: Instance): SoundMoment[] {
  const { before, d, P } = wholeOf(def, instance);
  return def.sounds
    .flatMap((sound) =>
      momentsOf(sound, def, P, d)
        .filter((t) => typeof t === 'number')
        .map((t) => ({ asset: sound.asset, t: t - before, volume: sound.volume })),
    )
    .filter(({ t }) => t >= 0 && t <= instance.duration + EDGE)
    .sort((a, b) => a.t - b.t);
}

/** What can be marked on the clip's block. Of an item, the first moment counts, and the first text is its name. */
export function markers(def: WidgetDefinition, { pw }: Pick<Instance, 'pw'>): Marker[] {
  const P = params(def, pw);
  return def.params.flatMap((param): Marker[] => {
    const { key, type } = param;
    if (type === 'events')
      return (P[key] as number[]).map((t, idx) => ({ t, key, idx, rodzaj: 'event', param }));
    if (type === 'moment') {
      const t = P[key] as number | null;
      return t === null ? [] : [{ t, key, rodzaj: 'moment', param }];
    }
    const pole = type === 'list' && param.fields.find((field) => field.type === 'moment')?.key;
    if (!pole) return [];
    const title = param.fields.find((field) => field.type === 'text')?.key;
    return (P[key] as Values[]).flatMap((item, idx): Marker[] => {
      const t = item[pole] as number | null;
      const tytul = title ? (item[title] as string) : '';
      return t === null ? [] : [{ t, key, idx, rodzaj: 'item', pole, tytul, param }];
    });
  });
}
