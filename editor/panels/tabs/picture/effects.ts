// The effects of a clip: its filter, motion effect, particles and blend mode.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import type { CatalogueRow } from '../../../preview/catalogue';
import { Effects } from '../../../preview/effects/effects';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _select, type Option } from '../../kit/simple';
import { numberField } from '../fields';
import { percent } from '../formats';
import { chips } from './chips';

const nameOf = ({ ico, nameKey }: CatalogueRow): string => `${ico} ${I18N.t(nameKey)}`;

/**
 * Each row becomes a pair of the id that gets stored and the label that is read, in the
 * catalogue's order.
 */
const options = (rows: readonly CatalogueRow[]): Option[] => rows.map((row) => [row.id, nameOf(row)]);

function _blendRow(section: HTMLElement, clip: Clip): void {
  const set = (blend: string): void => {
    clip.blend = blend;
    // The hint on blending below depends on the stored mode, so the panel has to be built again.
    redraw('panel');
  };
  _select(section, I18N.t('prop.blendMode'), options(Effects.blends), () => clip.blend, set);
}

/** Texts have the same ones. */
export function effectControls(section: HTMLElement, clip: Clip): void {
  const none: Option = ['', I18N.t('propOpt.emptyDash')];
  // The preset that has the same id as `none` is left out, or the list would offer two entries for
  // one value.
  const filters = options(Effects.presets.filter(({ id }) => id !== ''));
  // Wraps a setter for a list: the new id is stored first and the redraw asked for after it,
  // because the rebuilt section reads the stored type.
  const choose = (write: (id: string) => void) => (id: string) => {
    write(id);
    // The slider of its strength comes or goes.
    redraw('panel');
  };
  _select(
    section,
    I18N.t('prop.colorFilter'),
    [none, ...filters],
    () => clip.effects.preset,
    choose((id) => (clip.effects.preset = id)),
  );
  _select(
    section,
    I18N.t('prop.motionEffect'),
    options(Effects.motion),
    () => clip.fx.type,
    choose((id) => (clip.fx.type = id)),
  );
  // Only the slider goes when the motion is 'none'. The intensity stays in `clip.fx`, so going
  // from 'shake' at 0.9 over 'none' to 'pulse' gives 0.9 again.
  if (clip.fx.type !== 'none')
    numberField(section, 'prop.intensity', [0.05, 1, 0.01], () => clip.fx, 'intensity', percent);
  _select(
    section,
    I18N.t('prop.overlay'),
    options(Effects.overlays),
    () => clip.overlayFx.type,
    choose((id) => (clip.overlayFx.type = id)),
  );
  // Labelled as density, but stored as `intensity` of `overlayFx`, apart from that of the motion
  // effect.
  if (clip.overlayFx.type !== 'none')
    numberField(section, 'prop.density', [0.05, 1, 0.01], () => clip.overlayFx, 'intensity', percent);
  _blendRow(section, clip);
}

export function effects(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `✨ ${I18N.t('propSection.fxClip')}`, 'Efekty tego klipu');
  effectControls(section, clip);
  if (Effects.blendOp(clip.blend)) _hint(section, I18N.t('propHint.blendExplain'));
  // The call to `chips` comes first whatever the outcome; its answer decides whether the line
  // about no active effects is added.
  if (!chips(section, clip)) section.append(textEl('p', 'hint', I18N.t('propHint.noActiveEffects')));
}
