// The news window: what changed in each version, and what is planned.
import type { Lang } from '../../../common/bridge';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId, el, textEl } from '../../base/window/elements';
import { PROGRAM_LINKS, setLink, showWith, sitePage } from '../../base/program-links';
import { settings } from '../../base/settings/settings';
import { I18N } from '../../i18n/i18n';
import { CHANGES, PLANS, STAMP, type Plan, type VersionNews } from './news';
import { state as shell } from '../state';

type Tab = 'new' | 'plans';

const SEEN_KEY = 'zx-whatsnew-seen';

/** The page of plans on the program's site. */
const SITE: Record<Lang, string> = {
  pl: sitePage('/#plany'),
  en: sitePage('/en/#roadmap'),
  es: sitePage('/es/#planes'),
};

const state = { STAMP, SEEN_KEY, CHANGES, PLANS, SITE, tab: 'new' as Tab };

/** The text of a version's change; they are counted from 0 here and from 1 in the dictionaries. */
export const itemKey = (v: string, i: number) => `whatsnew.v${v.replaceAll('.', '_')}.${i + 1}` as const;

/** "2026-11" as "November 2026". */
function monthLabel(date: string): string {
  const [year, month] = date.split('-').map(Number);
  return `${I18N.t('whatsnew.months').split(',')[month - 1] ?? month} ${year}`;
}

function versionBlock({ v, date, ico }: VersionNews): HTMLElement {
  const heading = el('h3');
  heading.append(textEl('b', '', v));
  if (shell.version.startsWith(`${v}.`))
    heading.append(textEl('span', 'news-yours', I18N.t('whatsnew.yours')));
  heading.append(textEl('time', '', monthLabel(date)));
  const list = el('ul');
  for (const [i, sign] of ico.entries()) {
    const row = el('li');
    row.append(textEl('span', '', sign), textEl('span', '', I18N.t(itemKey(v, i))));
    list.append(row);
  }
  const block = el('section', 'news-version');
  block.append(heading, list);
  return block;
}

function planCard({ id, ico, status }: Plan): HTMLElement {
  const heading = textEl('h4', '', I18N.t(`whatsnew.plan.${id}.title`));
  heading.append(textEl('span', `plan-status ${status}`, I18N.t(`whatsnew.status.${status}`)));
  const card = el('article', 'plan');
  card.append(textEl('span', 'plan-ico', ico), heading, textEl('p', '', I18N.t(`whatsnew.plan.${id}.desc`)));
  return card;
}

const tabButtons = () => document.querySelectorAll<HTMLElement>('[data-news-tab]');

function showTab(tab?: string): void {
  state.tab = tab === 'plans' ? 'plans' : 'new';
  for (const button of tabButtons()) button.classList.toggle('active', button.dataset.newsTab === state.tab);
  for (const pane of document.querySelectorAll<HTMLElement>('[data-news-pane]'))
    pane.classList.toggle('active', pane.dataset.newsPane === state.tab);
  document.querySelector('#whatsNewModal .modal-body')!.scrollTop = 0;
}

export function render(): void {
  byId('wnChanges').replaceChildren(...CHANGES.map(versionBlock));
  const plans = PLANS.filter(({ id }) => id !== 'ideas' || PROGRAM_LINKS.support);
  byId('wnPlans').replaceChildren(...plans.map(planCard));
  setLink('wnSite', SITE[I18N.lang]);
  showTab(state.tab);
}

export const isOpen = (): boolean => byId('whatsNewModal').classList.contains('open');

const unseen = (): boolean => settings.getItem(SEEN_KEY) !== STAMP;

export const syncBadge = (): void => void byId('btnWhatsNew').classList.toggle('has-news', unseen());

function open(tab: Tab = 'new'): void {
  // Only what is shown can be scrolled back to its top.
  openDialog('whatsNewModal');
  state.tab = tab;
  render();
  settings.setItem(SEEN_KEY, STAMP);
  syncBadge();
}

function init(): void {
  setLink('wnIdea', PROGRAM_LINKS.support);
  showWith(PROGRAM_LINKS.support, 'wnAsk');
  showWith(SITE.en, 'wnOnSite');
  byId('btnWhatsNew').addEventListener('click', () => open());
  byId('appVersion').addEventListener('click', () => open());
  byId('btnAboutPlans').addEventListener('click', () => {
    closeDialog('aboutModal');
    open('plans');
  });
  for (const button of tabButtons()) button.addEventListener('click', () => showTab(button.dataset.newsTab));
  I18N.onChange(() => {
    if (isOpen()) render();
  });
  syncBadge();
}

export const WhatsNew = Object.assign(state, { init });
