// An overview of all that is switched on for a clip, each with a way to switch it off.
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { ColorGrade } from '../../../image/grading/color-grade';
import { KF } from '../../../model/keyframes';
import type { Clip } from '../../../model/types';
import type { CatalogueRow } from '../../../preview/catalogue';
import { Effects } from '../../../preview/effects/effects';
import { Transitions } from '../../../preview/transitions/transitions';
import { step } from '../../kit/gesture';
import { onRefresh } from '../../kit/refresh';
import { isShownClipThere } from '../../kit/subject';

interface Chip {
  /** Null while it's off. */
  label(clip: Clip): string | null;
  /**
   * Changes the clip directly; `chip` wraps the call in a step.
   */
  turnOff(clip: Clip): void;
}

/**
 * Records write "nothing" in two ways: an empty id for the filter and the LUT, 'none' for motion,
 * overlay, mask and others.
 */
const isSet = (id: string): boolean => id !== '' && id !== 'none';

/**
 * An id that the catalogue doesn't know gives null as well, so it gets no chip.
 */
const named = (find: (id: string) => CatalogueRow | undefined, id: string): string | null => {
  const row = isSet(id) ? find(id) : undefined;
  return row ? `${row.ico} ${I18N.t(row.nameKey)}` : null;
};

/**
 * A LUT that can't be found shows no chip, though its id stays in the record.
 */
const lutName = (id: string): string | null => {
  const lut = ColorGrade.lutById(id);
  return lut ? `🎞️ LUT: ${lut.name}` : null;
};

/**
 * Unlike the filter, a transition with an unknown id still gets a chip, with the bare prefix as
 * its text, and so can be switched off.
 */
function transitionName(id: string): string {
  const row = Transitions.byId(id);
  return `⇄ ${I18N.t('prop.transitionPrefix')}${row ? Transitions.name(row) : ''}`;
}

/**
 * The order here is the order of the chips. `satisfies` checks every entry but keeps the exact
 * names, from which `ChipName` is made.
 */
const CHIPS = {
  filter: {
    label: ({ effects }) => named(Effects.presetById, effects.preset),
    turnOff: ({ effects }) => (effects.preset = ''),
  },
  motion: { label: ({ fx }) => named(Effects.motionById, fx.type), turnOff: ({ fx }) => (fx.type = 'none') },
  overlay: {
    label: ({ overlayFx }) => named(Effects.overlayById, overlayFx.type),
    turnOff: ({ overlayFx }) => (overlayFx.type = 'none'),
  },
  chroma: {
    label: ({ chroma }) => (chroma.enabled ? I18N.t('prop.chip.chromaKey') : null),
    turnOff: ({ chroma }) => (chroma.enabled = false),
  },
  cutOut: {
    label: ({ bgRemove }) => (bgRemove ? I18N.t('prop.chip.bgRemoveAI') : null),
    turnOff: (clip) => (clip.bgRemove = false),
  },
  flatBackground: {
    label: ({ imgBg }) => (imgBg.enabled ? I18N.t('prop.chip.imageBg') : null),
    turnOff: ({ imgBg }) => (imgBg.enabled = false),
  },
  mask: {
    label: ({ mask }) => (isSet(mask.type) ? I18N.t('prop.chip.mask') : null),
    turnOff: ({ mask }) => (mask.type = 'none'),
  },
  curves: {
    label: ({ grade }) => (grade.enabled ? I18N.t('prop.chip.colorCurves') : null),
    turnOff: ({ grade }) => (grade.enabled = false),
  },
  blend: {
    // The operation is asked for first because 'normal', which switching off writes, would pass
    // `isSet` as a name like any other.
    label: ({ blend }) => (Effects.blendOp(blend) ? named(Effects.blendById, blend) : null),
    turnOff: (clip) => (clip.blend = 'normal'),
  },
  lut: { label: ({ grade }) => lutName(grade.lutId), turnOff: ({ grade }) => (grade.lutId = '') },
  vignette: {
    label: ({ vignette }) => (isSet(vignette.type) ? I18N.t('prop.chip.vignette') : null),
    turnOff: ({ vignette }) => (vignette.type = 'none'),
  },
  shadow: {
    label: ({ shadow }) => (shadow.enabled ? I18N.t('prop.chip.shadow') : null),
    turnOff: ({ shadow }) => (shadow.enabled = false),
  },
  enhance: {
    label: ({ effects }) => (effects.enhance ? I18N.t('prop.chip.qualityEnhance') : null),
    turnOff: ({ effects }) => (effects.enhance = false),
  },
  transition: {
    label: ({ transition }) => (isSet(transition.type) ? transitionName(transition.type) : null),
    turnOff: ({ transition }) => (transition.type = 'none'),
  },
  // Those of the mask too.
  keyframes: {
    label: (clip) => (KF.hasAny(clip) ? I18N.t('prop.chip.keyframes') : null),
    turnOff: (clip) => KF.clear(clip),
  },
  following: {
    label: ({ follow }) => (follow ? I18N.t('prop.chip.following') : null),
    turnOff: (clip) => (clip.follow = null),
  },
} satisfies Record<string, Chip>;

type ChipName = keyof typeof CHIPS;
/**
 * `Object.keys` answers plain strings, hence the cast.
 */
const ALL = Object.keys(CHIPS) as ChipName[];

function chip(clip: Clip, text: string, turnOff: (clip: Clip) => void): HTMLElement {
  const element = el('span', 'chip');
  element.title = I18N.t('prop.chip.clickToDisable');
  const button = textEl('button', '', '✕');
  // The button shows a bare cross, so its spoken name has to say what it switches off.
  button.ariaLabel = `${I18N.t('prop.colorOff')}: ${text}`;
  button.addEventListener('click', () => {
    // The chip may still be on the page when its clip is no longer the shown one.
    if (!isShownClipThere()) return;
    step(() => turnOff(clip));
    redraw('panel');
  });
  element.append(textEl('span', '', text), button);
  return element;
}

/** Each is switched off for this clip alone. False when nothing is on. */
export function chips(section: HTMLElement, clip: Clip, names = ALL): boolean {
  const labels = (): (string | null)[] => names.map((name) => CHIPS[name].label(clip));
  // The texts as built, kept for comparison with later ones. They also differ when one filter
  // gives way to another, not just when something goes on or off.
  const shown = labels();
  // They are switched on further down, and all over the window.
  onRefresh(section, () => {
    // Registered before the early return below, so a row that starts empty still notices the first
    // thing switched on.
    if (labels().some((text, i) => text !== shown[i])) redraw('panel');
  });
  // An empty list adds nothing, so `flatMap` drops whatever is off and keeps the order of `names`.
  const active = names.flatMap((name, i) => {
    const { turnOff }: Chip = CHIPS[name];
    const text = shown[i];
    return text === null ? [] : chip(clip, text, turnOff);
  });
  // Nothing is appended in this case, not even an empty row.
  if (active.length === 0) return false;
  const row = el('div', 'chips');
  row.append(...active);
  section.append(row);
  return true;
}
