// The animations and time curves by name, as lists offer them.
import { I18N } from '../../i18n/i18n';

/**
 * The order here is the order in the lists. `as const` keeps the ids as literal types, from which
 * `AnimType` is made; a new id therefore won't compile until it has an icon below and an entry in
 * `MOTIONS`. Its label needs a text under `propOpt.anim.` as well.
 */
const ANIM_GROUPS = [
  { key: 'animGroup.basic', types: ['none', 'fade', 'pop', 'blur', 'flash-white', 'flash-black'] },
  {
    key: 'animGroup.slides',
    types: [
      'slide-up',
      'slide-down',
      'slide-left',
      'slide-right',
      'slide-tl',
      'slide-tr',
      'slide-bl',
      'slide-br',
    ],
  },
  {
    key: 'animGroup.scale',
    types: [
      'zoom-in',
      'zoom-out',
      'zoom-blur',
      'spin',
      'spin-zoom',
      'rotate-in',
      'flip-h',
      'flip-v',
      'squash',
    ],
  },
  { key: 'animGroup.dynamic', types: ['bounce-up', 'bounce-down', 'elastic', 'swing', 'drift', 'shake'] },
  { key: 'animGroup.showy', types: ['spiral', 'swoop', 'roll-left', 'roll-right'] },
] as const;

export type AnimType = (typeof ANIM_GROUPS)[number]['types'][number];

/**
 * All types in the order of their groups, "none" first.
 */
export const ANIM_TYPES: AnimType[] = ANIM_GROUPS.flatMap(({ types }) => types);

/** The arrows of slides show where the clip moves to, not the side that it comes from. */
const ANIM_ICO: Record<AnimType, string> = {
  none: '⭕',
  fade: '🌫️',
  pop: '🎈',
  blur: '💨',
  'flash-white': '⚪',
  'flash-black': '⚫',
  'slide-up': '⬆️',
  'slide-down': '⬇️',
  'slide-left': '⬅️',
  'slide-right': '➡️',
  'slide-tl': '↘️',
  'slide-tr': '↙️',
  'slide-bl': '↗️',
  'slide-br': '↖️',
  'zoom-in': '🔍',
  'zoom-out': '🔭',
  'zoom-blur': '💫',
  spin: '🔄',
  'spin-zoom': '🌪️',
  'rotate-in': '↪️',
  'flip-h': '↔️',
  'flip-v': '↕️',
  squash: '🗜️',
  'bounce-up': '🏀',
  'bounce-down': '⚾',
  elastic: '🪀',
  swing: '🔔',
  drift: '🍃',
  shake: '📳',
  spiral: '🌀',
  swoop: '🦅',
  'roll-left': '🛞',
  'roll-right': '🎳',
};

/**
 * "auto" is no curve: it leaves the choice to the animation, so "fade" runs linear and "pop" with
 * "back". The other names must match keys of `EASINGS`; the types don't check that, and a name
 * without a curve would play as "ease-out".
 */
const EASE_LIST = [
  'auto',
  'linear',
  'ease-out',
  'ease-in',
  'ease-in-out',
  'back',
  'elastic',
  'bounce',
] as const;

type Ease = (typeof EASE_LIST)[number];

const EASE_ICO: Record<Ease, string> = {
  auto: '⚙️',
  linear: '📏',
  'ease-out': '🛬',
  'ease-in': '🛫',
  'ease-in-out': '〰️',
  back: '↩️',
  elastic: '🪀',
  bounce: '🏀',
};

type Option<Id extends string> = [id: Id, label: string];

/**
 * Written as an escape, since in the source it would look like a common space.
 */
const EN_SPACE = '\u2002';

/** A list entry's text; other panels label theirs the same way. */
export const _icoLabel = (icon: string, name: string): string => (icon ? icon + EN_SPACE + name : name);

const animName = (type: AnimType): string => I18N.t(`propOpt.anim.${type}`);

const animOption = (type: AnimType): Option<AnimType> => [type, _icoLabel(ANIM_ICO[type], animName(type))];

/**
 * A function and not a constant, because the labels are translated when it is called; after a
 * change of language the list must be asked for again.
 */
export const animOptions = (): Option<AnimType>[] => ANIM_TYPES.map(animOption);

/**
 * The same entries as in `animOptions`, but under translated group names. The ids stay
 * untranslated, as they are what a clip's animation stores as its `type`.
 */
export const animGroupedOptions = (): [group: string, options: Option<AnimType>[]][] =>
  ANIM_GROUPS.map(({ key, types }) => [I18N.t(key), types.map(animOption)]);

export const easeOptions = (): Option<Ease>[] =>
  EASE_LIST.map((ease) => [ease, _icoLabel(EASE_ICO[ease], I18N.t(`propOpt.ease.${ease}`))]);
