// The properties panel of plugin widgets: where they come from, the settings that they declare, and what can be done.
import type { LocalText, WidgetParam } from '../../../common/bridge';
import { redraw } from '../../base/redraw';
import { deepClone } from '../../base/values/deep-clone';
import { esc, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { step } from '../../panels/kit/gesture';
import { _hint } from '../../panels/kit/hint';
import { onRefresh } from '../../panels/kit/refresh';
import { _section } from '../../panels/kit/section';
import { _btnRow, type Button } from '../../panels/kit/simple';
import { faultOf } from '../clip/memory';
import { name, resolve } from '../clip/resolve';
import { addSounds } from '../clip/sounds';
import { toCompound } from '../clip/to-compound';
import { editInstance } from '../maker/edit-widget';
import { openManager } from '../manager/manager';
import { Plugins } from '../plugins';
import { image, link, media } from './fields/media';
import { events, moment } from './fields/moments';
import { bool, choice, color, duration, font, number, text } from './fields/simple';
import { list } from './list/list';
import { type Editor, labelOf, type Subject, write } from './subject';

const EDITORS: { [Type in WidgetParam['type']]: Editor<Type> } = {
  text,
  number,
  duration,
  color,
  bool,
  choice,
  font,
  image,
  media,
  link,
  moment,
  events,
  list,
};

function _pole(section: HTMLElement, subject: Subject, p: WidgetParam): void {
  const edit = EDITORS[p.type] as (...args: [HTMLElement, Subject, WidgetParam, string]) => void;
  edit(section, subject, p, labelOf(subject, p));
  const hint = Plugins.t(subject.plugin, p.hint);
  if (hint) _hint(section, esc(hint));
}

/** The grey line under the widget's name. */
function originOf({ plugin }: Subject): string {
  const { t } = I18N;
  const from = t('pwidget.fromPlugin', { name: Plugins.name(plugin), v: plugin.manifest.version! });
  if (plugin.zrodlo === 'dev') return `${from} · ${t('plugins.badgeDev')}`;
  return plugin.zrodlo === 'embedded' ? `${from} · ${t('plugins.badgeEmbedded')}` : from;
}

function head(box: HTMLElement, subject: Subject): void {
  const { clip, plugin, def } = subject;
  const section = _section(box, esc(`${def.icon} ${name(clip)}`), 'Widżet');
  section.append(textEl('p', 'hint', originOf(subject)));
  const description = Plugins.t(plugin, def.description);
  if (description) _hint(section, esc(description));
  const fault = textEl('p', 'hint error', '');
  const show = (): void => {
    const text = faultOf(clip.id);
    fault.hidden = !text;
    fault.textContent = `⚙ ${text}`;
  };
  show();
  onRefresh(fault, show);
  section.append(fault);
}

/** The plugin's own sign stays; other groups get a gear. */
function groupTitle({ plugin }: Subject, group: string | LocalText | undefined): string {
  const title = Plugins.t(plugin, group, I18N.t('pwidget.settings'));
  return /^[\p{L}\p{N}]/u.test(title) ? `⚙️ ${title}` : title;
}

function settings(box: HTMLElement, subject: Subject): void {
  const shown = subject.def.params.filter(({ hidden }) => !hidden);
  const keyOf = ({ group }: WidgetParam) => JSON.stringify(group);
  for (const groupKey of new Set(shown.map(keyOf))) {
    const params = shown.filter((p) => keyOf(p) === groupKey);
    const { group } = params[0];
    const title = groupTitle(subject, group);
    // A section's colour comes from its name.
    const key = group ? `pw ${title.replace(/^[^\p{L}\p{N}]+/u, '')}` : 'Ustawienia';
    const section = _section(box, esc(title), key);
    for (const p of params) _pole(section, subject, p);
  }
}

function reset({ clip, def }: Subject): void {
  step(() => {
    for (const p of def.params) {
      if (p.type === 'link' && clip.follow && clip.follow === clip.pw!.params[p.key]) clip.follow = null;
      write(clip, p.key, deepClone(p.default) ?? null);
    }
  });
  redraw('panel');
}

function actions(box: HTMLElement, subject: Subject): void {
  const { t } = I18N;
  const { clip, plugin, def } = subject;
  const section = _section(box, `🧩 ${t('pwidget.actions')}`, 'Widżet');
  const sounds: Button = [`🔊 ${t('pwidget.addSounds')}`, () => void addSounds(clip.id)];
  _btnRow(section, [
    ...(def.sounds.length > 0 ? [sounds] : []),
    [`↺ ${t('pwidget.resetParams')}`, () => reset(subject)],
  ]);
  if (plugin.zrodlo === 'dev')
    _btnRow(section, [[`✏️ ${t('pwe.editWidget')}`, () => void editInstance(clip)]]);
  _btnRow(section, [
    [
      `🎞️ ${t('pwidget.toClips')}`,
      () => {
        const entry = S.findClip(clip.id);
        if (entry) toCompound(entry);
      },
    ],
  ]);
}

/** Its settings stay as they are until the plugin is there again. */
function missing(box: HTMLElement, { pw }: Clip): void {
  const { t } = I18N;
  const section = _section(box, `⚠️ ${t('pwidget.missingTitle')}`, 'Widżet');
  const { plugin = '?', version: v = '?', widget = '?' } = pw ?? {};
  const isHere = Plugins.list.some(({ manifest }) => manifest.id === plugin);
  const hint = isHere ? 'pwidget.unusableHint' : 'pwidget.missingHint';
  section.append(textEl('p', 'hint', t(hint, { plugin, v, widget })));
  if (pw?.dev && !Plugins.devMode) section.append(textEl('p', 'hint', t('pwidget.devHint')));
  _btnRow(section, [[`🧩 ${t('plugins.manage')}`, openManager]]);
}

export function renderProps(box: HTMLElement, clip: Clip): void {
  const resolved = resolve(clip);
  if (!resolved) return missing(box, clip);
  const subject: Subject = { clip, ...resolved };
  head(box, subject);
  settings(box, subject);
  actions(box, subject);
}
