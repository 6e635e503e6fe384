// The tab of censored areas.
import { redraw } from '../../base/redraw';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { censorShape, type CensorShape } from '../../preview/masks/censor';
import { Tracker } from '../../tracking/tracker';
import { _hint } from '../kit/hint';
import { _section } from '../kit/section';
import { _btnRow, _select, type Option } from '../kit/simple';
import { _slider } from '../kit/slider';
import { percent, whole } from './formats';
import { placeFields } from './placement';
import { recordFields } from './record-fields';
import type { PanelTab } from './tab';

/**
 * A shape without a text here is a type error. The word before the hyphen also selects the
 * settings in `look`, and the list follows the order of these entries.
 */
const SHAPES: Record<CensorShape, TextKey> = {
  'pixel-rect': 'propOpt.pixelRect',
  'pixel-circle': 'propOpt.pixelCircle',
  'blur-rect': 'propOpt.blurRect',
  'blur-circle': 'propOpt.blurCircle',
  'black-rect': 'propOpt.blackRect',
  'black-circle': 'propOpt.blackCircle',
};

/**
 * Stands in for fields that a clip's record lacks, so a censor stored with nothing but its shape
 * still shows 14 blocks' worth of pixel size.
 */
const censor = recordFields('censor', () => ({ shape: 'pixel-rect', blur: 50, bw: false, pixels: 14 }));

/** The slider shows how large the blocks are, the record how many there are: 4 to 40. */
const turned = (blocks: number): number => 44 - blocks;

function look(section: HTMLElement, clip: Clip): void {
  const choose = (id: string): void => {
    censor.write(clip, 'shape')(id);
    redraw('panel');
  };
  const shapes = Object.entries(SHAPES).map(([id, text]): Option => [id, I18N.t(text)]);
  _select(section, I18N.t('common.shape'), shapes, () => censorShape(clip), choose);
  // 'blur-rect' gives 'blur' and 'pixel-circle' gives 'pixel'. The black shapes match neither
  // branch and end up with the shape list alone. As the fields depend on this word, `choose`
  // redraws the panel.
  const [kind] = censorShape(clip).split('-');
  if (kind === 'blur') {
    const share = (value: number): string => `${Math.round(value)}%`;
    censor.number(section, clip, 'prop.blurStrength', [1, 100, 1], 'blur', share);
    censor.toggle(section, clip, 'prop.bwBlur', 'bw');
  } else if (kind === 'pixel') {
    // The same function serves both ways because it undoes itself: 14 blocks show as 30, and 30 is
    // stored as 14 again. The ends swap, so the largest size, 40, stores 4 blocks.
    const get = (): number => turned(censor.valueOf(clip, 'pixels'));
    const set = (size: number): void => censor.write(clip, 'pixels')(turned(size));
    _slider(section, I18N.t('prop.pixelSize'), 4, 40, 1, get, set, whole);
    censor.toggle(section, clip, 'prop.bwPixels', 'bw');
  }
}

export const censorTab: PanelTab = {
  id: 'censor',
  // Null for a clip of any other type, which has nothing to set here.
  caption: ({ clip }) => (clip.type === 'censor' ? 'propTab.censor' : null),
  build(box, shown) {
    const { clip } = shown;
    look(_section(box, `🙈 ${I18N.t('propSection.censor')}`, 'Cenzura'), clip);
    const place = _section(box, `📏 ${I18N.t('propSection.posSize')}`, 'Pozycja i rozmiar');
    // The label, range and format of the size slider, handed to `placeFields` along with the
    // fields it is to offer.
    const size = ['prop.size', [0.1, 4, 0.01], percent] as const;
    placeFields(place, clip, ['scale', 'scaleX', 'scaleY', 'x', 'y', 'rotation'], size);
    _hint(place, I18N.t('propHint.censorDragHint'));
    const tracking = _section(box, `🎯 ${I18N.t('propSection.trackingFace')}`, 'Śledzenie (np. twarzy)');
    // Takes all of `shown`, not just its clip as the fields above do.
    _btnRow(tracking, [[I18N.t('prop.btn.trackCensorArea'), () => Tracker.startPick(shown), 'accent']]);
    _hint(tracking, I18N.t('propHint.trackingCensorHint'));
  },
};
