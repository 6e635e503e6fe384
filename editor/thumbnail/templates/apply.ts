// Puts a template's elements in the place of what is on the picture.
import { U } from '../../base/u';
import { field } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { TextClips } from '../../text/text-clips';
import { changed } from '../changed';
import { isVertical } from '../document/format';
import { checkpoint } from '../document/history';
import type { Colours } from '../document/types';
import { state } from '../state';
import type { ThumbTemplate } from './types';

/** Those that the user gave it, or its own. */
export const colorsOf = ({ id, colors }: ThumbTemplate): Colours => state._tplColors.get(id) ?? [...colors];

const title = (): string =>
  (field('thumbText').value || S.project.name || I18N.t('thumb.titlePlaceholder')).trim();

function compose(template: ThumbTemplate): void {
  const build = isVertical() ? template.buildV : template.build;
  state.elements = build(title(), colorsOf(template));
  Object.assign(state, { sel: -1, _byHand: false });
}

/** Letters have other widths once their fonts are there. Whoever has changed something meanwhile keeps it. */
async function composeAgain(template: ThumbTemplate): Promise<void> {
  const { elements } = state;
  await TextClips.loadBundledFonts();
  if (state.elements !== elements || state._byHand || state.tpl !== template) return;
  compose(template);
  changed('selection');
}

/** The caller keeps what was there before. Silently the background keeps its filter and its vignette. */
export function applyTemplate(template: ThumbTemplate, isSilent = false): void {
  state.tpl = template;
  if (!isSilent) Object.assign(state, { filter: template.filter, vignette: template.vignette });
  compose(template);
  changed('templates', 'colours', 'selection', 'settings');
  if (!isSilent) U.toast(I18N.t('thumb.templateApplied', { name: I18N.t(template.nameKey) }));
  if (!TextClips.fontsReady) void composeAgain(template);
}

/** While the title is typed; what was changed by hand stays until the template is chosen again. */
export function retitle(): void {
  if (!state.tpl || state._byHand) return;
  checkpoint('title');
  applyTemplate(state.tpl, true);
}
