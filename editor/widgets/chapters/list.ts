// The chapters of a film: what is stored, which one runs, and their list for the video's description.
import { U } from '../../base/u';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { type TimedItem, change, here, near, timed } from '../core/items';
import { readSettings } from '../core/kinds';
import { _ytTime } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';

export interface Chapter extends TimedItem {
  name: string;
}

export const chaptersDefaults = () => ({
  items: [] as Chapter[],
  /** "bar", "title" or "list". */
  style: 'bar',
  showCount: true,
  accent: '#00d5b0',

  // The bar; its sizes are those of the text.
  showNames: false,
  len: 20,
  thick: 0.24,
  round: true,
  track: '#ffffff',
  trackAlpha: 0.28,
  glow: false,

  /** Seconds after which the title card goes; 0: with its chapter. */
  hold: 0,

  // The table of contents.
  title: '',
  numbered: true,
  dimPast: true,

  panel: true,
  panelColor: '#0b0f14',
  panelAlpha: 0.6,
});
export type Chapters = ReturnType<typeof chaptersDefaults>;

export function readChapters(w: WidgetSettings): Chapters {
  const read = readSettings(chaptersDefaults(), w);
  return {
    ...read,
    items: timed<Chapter>(w.items),
    title: read.title.trim(),
    len: clamp(read.len || 20, 3, 80),
    thick: clamp(read.thick || 0.24, 0.06, 1),
  };
}

/** The one that runs at that moment, or −1. */
export const at = (items: Chapter[], tl: number): number => items.findLastIndex(({ t }) => t <= tl + 1e-6);

export const nameOf = ({ name }: Chapter, i: number): string =>
  String(name ?? '').trim() || I18N.t('widget.chapN', { n: i + 1 });

/** Sites want the first one at 0:00. */
const FIRST = 0.5;

export function ytList(clip: WidgetClip): string {
  const all = readChapters(clip.text.widget).items.map((chapter, i) => ({
    time: Math.max(0, clip.start + chapter.t),
    name: nameOf(chapter, i),
  }));
  // Of several at the very beginning only the last one is seen there.
  const begun = all.findLastIndex(({ time }) => time < FIRST);
  const first = begun < 0 ? [{ time: 0, name: I18N.t('widget.chapIntro') }] : [];
  const list = [...first, ...all.slice(Math.max(0, begun))];
  return list.map(({ time, name }, i) => `${i === 0 ? '0:00' : _ytTime(time)} ${name}`).join('\n');
}

/** What sites ask of chapters. */
const FEWEST = 3;
const SHORTEST = 10;

export async function copy(clip: WidgetClip): Promise<void> {
  const { t } = I18N;
  const text = ytList(clip);
  const n = text.split('\n').length;
  const { items } = readChapters(clip.text.widget);
  const isShort = items.some((item, i) => (items[i + 1]?.t ?? clip.duration) - item.t < SHORTEST);
  const warning = n < FEWEST ? t('widget.chapWarnFew') : isShort ? t('widget.chapWarnShort') : '';
  if (await U.copyText(text)) U.toast(`${t('widget.chapCopied', { n })} ${warning}`.trim());
  else U.toast(t('widget.chapCopyFail'), true);
}

export function addHere(clip: WidgetClip): void {
  const w = clip.text.widget;
  const t = here(clip);
  const { items } = readChapters(w);
  if (items.some((item) => near(item.t, t))) return U.toast(I18N.t('widget.chapExists'), true);
  const name = I18N.t('widget.chapN', { n: items.length + 1 });
  change(clip, () => (w.items = timed([...items, { t, name }])));
}

export const moveHere = (clip: WidgetClip, chapter: Chapter): void =>
  change(clip, () => {
    chapter.t = here(clip);
    clip.text.widget.items = timed(clip.text.widget.items);
  });

export const remove = (clip: WidgetClip, chapter: Chapter): void =>
  change(clip, () => {
    const w = clip.text.widget;
    w.items = timed(w.items).filter((one) => one !== chapter);
  });
