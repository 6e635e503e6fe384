// What bindings and states can read.
import type { WidgetParam } from '../../../../common/bridge';
import { I18N } from '../../../i18n/i18n';
import { Plugins } from '../../plugins';
import { type MadeWidget, targetPlugin } from '../state';
import type { Options } from './controls';

/** Names of what the widget's script answers. */
export function _wyjsciaLogiki({ logic }: MadeWidget): string[] {
  const plugin = targetPlugin();
  // Without a plugin, a script name or a loaded script there are no names, and the result is an
  // empty list.
  return Object.keys((plugin && logic && Plugins.logic(plugin, logic)?.info.outputs) || {});
}

/**
 * Offered whatever parameters the widget has. Each name is both the stored value, without a
 * prefix, and the end of its translation key.
 */
const ALWAYS = ['progress', 'time', 'timeLeft', 'duration', 'recTime'] as const;

/**
 * Turns one parameter into what can be read of it: nothing for media, three values for events, the
 * count and the item fields for a list, and the plain value otherwise. Events "hit" give
 * "event.hit.count", "event.hit.since" and "event.hit.last".
 */
function ofParam(p: WidgetParam): Options {
  const { t } = I18N;
  const { key } = p;
  const name = Plugins.t(targetPlugin(), p.label, key);
  if (p.type === 'media') return [];
  if (p.type === 'events')
    return (['count', 'since', 'last'] as const).map((what) => [
      `event.${key}.${what}`,
      `${name} — ${t(`pwe.src.ev.${what}`)}`,
    ]);
  if (p.type !== 'list') return [[`param.${key}`, `⚙ ${name}`]];
  return [
    [`param.${key}`, `⚙ ${name} — ${t('pwe.src.listCount')}`],
    ['item.index', t('pwe.src.itemIndex')],
    ['item.number', t('pwe.src.itemNumber')],
    ...p.fields.flatMap(({ key: field, type }): Options => {
      // A moment field can also be read as the time since it: "at" gives "item.at" and
      // "item.atAgo".
      const own = [`item.${field}`, `↳ ${field}`] as const;
      return type === 'moment' ? [own, [`item.${field}Ago`, `↳ ${field} — ${t('pwe.src.ago')}`]] : [own];
    }),
  ];
}

/**
 * The entry for a fixed value comes last and only on request; the states tab asks without it.
 */
export const _zrodla = (def: MadeWidget, withFixed: boolean): Options => [
  ...ALWAYS.map((name) => [name, I18N.t(`pwe.src.${name}`)] as const),
  ...def.params.flatMap(ofParam),
  ..._wyjsciaLogiki(def).map((name) => [`logic.${name}`, `⚙ logic.${name}`] as const),
  ...(withFixed ? [['const', I18N.t('pwe.src.const')] as const] : []),
];
