// How plugins are shown, installed ones and packages alike.
import type { LocalText } from '../../../common/bridge';
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { type Plugin, Plugins } from '../plugins';

/** A signature covers only the content, so whatever name the file gives could be anybody's. */
export const SIGNER = 'Tavelo';

/** A line that stands out, by what it means for the user. */
export const note = (tone: '' | 'good' | 'warning' | 'bad', text: string): HTMLElement =>
  textEl('p', `plugin-note ${tone}`, text);

/** What a plugin is called, and below it who made it and what else is known. */
export function heading(
  name: string,
  { version = '', author, id }: Plugin['manifest'],
  facts: string[] = [],
  badges: HTMLElement[] = [],
): HTMLElement {
  const title = el('div', 'plugin-name');
  title.append(textEl('strong', '', name), textEl('span', 'dim', version), ...badges);
  const by = author && I18N.t('plugins.by', { who: author });
  const main = el('div', 'plugin-main');
  main.append(title, textEl('span', 'dim', [by, ...facts, id].filter(Boolean).join(' · ')));
  return main;
}

export const widgetName = (
  plugin: Pick<Plugin, 'tlumaczenia'>,
  { id, name, icon }: { id: string; name: LocalText; icon: string },
): HTMLElement => textEl('span', 'plugin-widget', `${icon} ${Plugins.t(plugin, name, id)}`);
