// The tab of backgrounds: their colours, or a ready-made one.
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { deepClone } from '../../../base/values/deep-clone';
import { I18N } from '../../../i18n/i18n';
import { Bg, type BgPreset } from '../../../image/backgrounds/bg';
import type { BgSpec, Clip } from '../../../model/types';
import { _color } from '../../kit/colour';
import { step } from '../../kit/gesture';
import { alone, inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _select } from '../../kit/simple';
import { isShownClipThere } from '../../kit/subject';
import { directionList } from '../directions';
import { numberField } from '../fields';
import { percent } from '../formats';
import type { PanelTab } from '../tab';
import { coloursOf, FRESH, isSimple, specOf, toSimple, toSplit } from './record';
import { _bgSplit } from './split';

/** Puts another record in place of the shown clip's. */
function replace(clip: Clip, spec: BgSpec): void {
  if (!isShownClipThere()) return;
  step(() => (clip.bg = spec));
  redraw('panel');
}

/** In every selected background of one colour or two; what was ready-made becomes the user's own. */
const inSimple = (change: (spec: BgSpec) => void): void =>
  inEach((clip) => {
    const spec = specOf(clip);
    if (!isSimple(spec)) return;
    clip.bg = { ...spec, ...coloursOf(spec) };
    delete clip.bg.stops;
    change(clip.bg);
  });

function kindList(section: HTMLElement, clip: Clip): void {
  const kinds = [
    ['gradient', I18N.t('propOpt.gradient')],
    ['solid', I18N.t('propOpt.plain')],
    ['split', I18N.t('propOpt.split')],
  ] as const;
  const choose = (id: string): void => {
    const kind = id === 'solid' ? 'solid' : 'gradient';
    // The other clips would get only a part of the new record.
    if (id === 'split') alone((each) => (each.bg = toSplit(specOf(each))));
    else if (isSimple(specOf(clip))) inSimple((spec) => (spec.kind = kind));
    else alone((each) => (each.bg = toSimple(specOf(each), kind)));
    redraw('panel');
  };
  _select(section, I18N.t('prop.type'), kinds, () => specOf(clip).kind, choose);
}

function colours(section: HTMLElement, clip: Clip): void {
  const colour = (label: string, field: 'c1' | 'c2'): void =>
    void _color(
      section,
      label,
      () => coloursOf(specOf(clip))[field],
      (picked) => inSimple((spec) => (spec[field] = picked)),
    );
  colour(I18N.t('prop.color1'), 'c1');
  if (specOf(clip).kind === 'solid') return;
  colour(I18N.t('prop.color2'), 'c2');
  directionList(
    section,
    () => specOf(clip).angle ?? FRESH.angle!,
    (angle) =>
      inEach((each) => {
        if (isSimple(specOf(each))) each.bg = { ...specOf(each), angle };
      }),
  );
}

function current(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🖼️ ${I18N.t('propSection.bgImage')}`, 'Tło');
  const spec = specOf(clip);
  if (spec.kind === 'split' || isSimple(spec)) kindList(section, clip);
  if (isSimple(spec)) colours(section, clip);
  else if (spec.kind !== 'split') {
    section.append(textEl('p', 'hint', I18N.t('propHint.bgFancyReady')));
    _btnRow(section, [
      [I18N.t('prop.btn.simpleGradient'), () => replace(clip, { ...FRESH, angle: 135 })],
      [I18N.t('prop.btn.bgSplit'), () => replace(clip, Bg.splitSpec())],
    ]);
  }
  numberField(section, 'prop.opacity', [0, 1, 0.01], () => clip.transform, 'opacity', percent);
  if (spec.kind === 'split') _bgSplit(box, section, clip);
}

function tile(clip: Clip, preset: BgPreset): HTMLElement {
  const button = el('button', 'tile');
  const picture = el('span', 'tile-pic');
  picture.style.background = Bg.tileCss(preset);
  const name = Bg.name(preset);
  button.title = name;
  button.append(picture, textEl('span', 'tile-name', name));
  button.addEventListener('click', () => replace(clip, { kind: 'gradient', ...deepClone(preset.spec) }));
  return button;
}

function presets(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌄 ${I18N.t('propSection.presetBackgrounds')}`, 'Gotowe tła');
  const grid = el('div', 'tiles');
  let group: string | undefined;
  for (const preset of Bg.PRESETS) {
    if (preset.group && preset.group !== group)
      grid.append(textEl('h3', '', I18N.t(`bg.group.${preset.group}`)));
    ({ group } = preset);
    grid.append(tile(clip, preset));
  }
  section.append(grid);
}

export const backgroundTab: PanelTab = {
  id: 'bg',
  caption: ({ clip }) => (clip.type === 'bg' ? 'propTab.bg' : null),
  build(box, { clip }) {
    current(box, clip);
    presets(box, clip);
  },
};
