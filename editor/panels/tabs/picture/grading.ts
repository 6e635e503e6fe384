// Colours beyond the simple correction: balance, curves, film looks from LUTs, and those of another clip.
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { holdWhilePressed } from '../../../base/window/hand';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { ColorGrade } from '../../../image/grading/color-grade';
import { ColorMatch } from '../../../jobs/colour-match/color-match';
import { Media } from '../../../media/media';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { makeRow } from '../../kit/row';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _check, _select, type Option as Choice } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { targets } from '../../kit/subject';
import { numberField } from '../fields';
import { percent } from '../formats';

/**
 * For sliders that run from -1 to 1: 0.25 reads as "25" and -1 as "-100", without a percent sign.
 */
const hundredths = (value: number): string => String(Math.round(value * 100));

export const lutOptions = (): Choice[] => [
  ['', I18N.t('propOpt.noneSimple')],
  ...ColorGrade.lutPool().map(({ id, name, size }): Choice => [id, `🎞️ ${name} (${size}³)`]),
];

/** For the clips that were selected when the user went to look for the file. */
function loadLut(): void {
  // Ids are kept instead of clips, since the user may delete or undo things while the file is
  // being chosen.
  const ids = targets().map(({ id }) => id);
  ColorGrade.pickLutFile(async (lutId) => {
    // Nothing is changed when `beforeEdit` answers no. The clips are looked up only after this
    // wait, and an id that is no longer found simply drops out.
    if (!(await Media.beforeEdit(lutId))) return;
    const clips = ids.flatMap((id) => S.findClip(id)?.clip ?? []);
    // All clips get the LUT in a single undo step. The rest of each `grade` is left alone,
    // `enabled` included.
    step(() => clips.forEach(({ grade }) => Object.assign(grade, { lutId })));
    redraw('panel');
  });
}

export type Balance = 'temp' | 'tint';

/** It acts only with the grading, which is therefore switched on. */
export function setBalance({ grade }: Clip, field: Balance, value: number): void {
  grade.enabled = true;
  grade[field] = value;
}

function balance(section: HTMLElement, { grade }: Clip, label: TextKey, field: Balance): void {
  const set = (value: number): void => {
    // Has to be asked before the values are written: `setBalance` switches the grading on, and
    // after it this test would never be true. The redraw brings in the curves, which are there
    // only while grading is on; later moves of the slider go without it.
    if (!grade.enabled) redraw('panel');
    inEach((each) => setBalance(each, field, value));
  };
  _slider(section, I18N.t(label), -1, 1, 0.01, () => grade[field], set, hundredths);
}

function curves(section: HTMLElement, clip: Clip): void {
  const graph = el('div');
  // A change of the curve redraws the frame only, so the panel that holds the graph isn't rebuilt
  // under the user's hand.
  ColorGrade.buildEditor(graph, clip, () => redraw('frame'));
  holdWhilePressed(graph);
  section.append(graph, textEl('p', 'hint', I18N.t('propHint.curvesHint')));
}

/** The clip whose colours were last asked for, by its id. */
let _cmRef = '';

function matching(section: HTMLElement, clip: Clip): void {
  const references = ColorMatch.candidates(clip);
  // Without a clip to take colours from, neither the list nor the button appears. It also makes
  // sure that `references[0]` below exists.
  if (references.length === 0) return;
  const list = el('select');
  const offer = (offered: Choice[], chosen: string): void => {
    list.replaceChildren(...offered.map(([id, label]) => new Option(label, id)));
    list.value = chosen;
  };
  // The clip chosen last time is offered again if it is still a candidate, otherwise the first
  // one. At this point the list holds that single entry.
  const shown = references.find(([id]) => id === _cmRef) ?? references[0];
  offer([shown], shown[0]);
  // A long film has hundreds, which would hold up every selection of a clip.
  const offerAll = (): void => {
    // A mouse press can bring both events, but once the list is complete the lengths are equal and
    // nothing is refilled. The entry that was chosen stays chosen.
    if (list.length < references.length) offer(references, list.value);
  };
  for (const type of ['pointerdown', 'focus']) list.addEventListener(type, offerAll);
  // Remembered outside the function, so the choice outlives this panel and is offered for the next
  // clip too.
  list.addEventListener('change', () => (_cmRef = list.value));
  makeRow(section, I18N.t('prop.colorMatchRef'), list);
  const match = (): void => void ColorMatch.apply(clip, list.value);
  _btnRow(section, [[I18N.t('prop.btn.colorMatch'), match, 'accent']]);
  _hint(section, I18N.t('propHint.colorMatch'));
}

export function advancedColours(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌈 ${I18N.t('propSection.advancedColors')}`, 'Kolory zaawansowane');
  const grade = (): Clip['grade'] => clip.grade;
  const enable = (on: boolean): void => {
    clip.grade.enabled = on;
    redraw('panel');
  };
  _check(section, I18N.t('prop.enableCurves'), () => clip.grade.enabled, enable);
  balance(section, clip, 'prop.temperature', 'temp');
  balance(section, clip, 'prop.tint', 'tint');
  if (clip.grade.enabled) curves(section, clip);
  const chooseLut = (id: string): void => {
    clip.grade.lutId = id;
    redraw('panel');
  };
  _select(section, I18N.t('prop.lut3d'), lutOptions(), () => clip.grade.lutId, chooseLut);
  // The strength is shown only if the stored id is found among the LUTs; an id without one gets no
  // slider.
  if (ColorGrade.lutById(clip.grade.lutId))
    numberField(section, 'prop.lutStrength', [0, 1, 0.01], grade, 'lutMix', percent);
  _btnRow(section, [[I18N.t('prop.btn.loadLut'), loadLut, 'accent']]);
  _hint(section, I18N.t('propHint.lutExplain'));
  matching(section, clip);
}
