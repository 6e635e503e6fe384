// The direction of a gradient: where its second colour lies.
import { I18N, type TextKey } from '../../i18n/i18n';
import { _select, type Option } from '../kit/simple';

/**
 * The angles are text because they serve as option values in a select; `directionList` turns the
 * chosen one back into a number before it reaches the record.
 */
const DIRECTIONS: [angle: string, text: TextKey][] = [
  ['180', 'propOpt.vertical'],
  ['90', 'propOpt.horizontalDir'],
  ['135', 'propOpt.diagDownRight'],
  ['45', 'propOpt.diagUpRight'],
];

export function directionList(section: HTMLElement, get: () => number, set: (angle: number) => void): void {
  const options = DIRECTIONS.map(([angle, text]): Option => [angle, I18N.t(text)]);
  _select(section, I18N.t('prop.direction'), options, get, (angle) => set(Number(angle)));
}
