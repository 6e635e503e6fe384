// The strip on top of the panel: what is selected, and its place among the layers.
import { el, textEl } from '../base/window/elements';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { isPicture } from '../timeline/edits/layers';
import { Timeline } from '../timeline/timeline';
import { _elementInfo, type ElementInfo } from './element-info';
import { onRefresh } from './kit/refresh';
import { signButton } from './kit/simple';
import type { Shown } from './tabs/tab';

function layerButton(sign: string, title: string, command: string, dir: -1 | 1): HTMLElement {
  const button = signButton(sign, title, () => Timeline.moveLayer(dir));
  // The tooltip names the user's own key.
  button.dataset.act = command;
  return button;
}

export function _headline(box: HTMLElement, shown: Shown): void {
  const info = (): ElementInfo => _elementInfo(shown.clip, shown.media);
  const { type, colour, icon } = info();
  const line = el('header', 'prop-headline');
  line.style.setProperty('--tone', colour);
  const title = el('span', 'prop-name');
  const show = (): void => void (title.textContent = title.title = info().name);
  show();
  // Titles are named after their words.
  onRefresh(title, show);
  line.append(textEl('span', 'prop-sign', icon), title);
  const others = S.selectedClips().length - 1;
  if (others > 0) line.append(textEl('span', 'prop-more num', `+${others}`));
  line.append(textEl('span', 'prop-type', type));
  if (isPicture(shown))
    line.append(
      layerButton('⬆', I18N.t('prop.layerUpTitle'), 'layerUp', -1),
      layerButton('⬇', I18N.t('prop.layerDownTitle'), 'layerDown', 1),
    );
  box.append(line);
}
