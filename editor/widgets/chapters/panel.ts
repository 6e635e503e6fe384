// The sections of chapters in the properties panel.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { step } from '../../panels/kit/gesture';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, _select, iconOptions } from '../../panels/kit/simple';
import { percent } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { cardFields } from '../core/panel/card-fields';
import { spanFrame } from '../core/full-width';
import { here, itemRow, typeWords } from '../core/items';
import { _textRow, belowLabel, rebuilds } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { addHere, at, chaptersDefaults, copy, moveHere, readChapters, remove } from './list';

const fields = recordFields('widget', chaptersDefaults);

/** Makes the bar as wide as the frame; the caller holds the edit. */
export function fullWidth(clip: WidgetClip): void {
  // The length is stored in text sizes: a span of 1600 with text of 40 gives 40. It therefore has
  // to be worked out anew when the text's size changes, if the bar is to stay as wide.
  clip.text.widget.len = Math.max(3, spanFrame(clip) / clip.text.size);
}

function list(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `📑 ${t('widget.chapters')}`, 'Rozdziały');
  const { items } = readChapters(w);
  for (const [i, chapter] of items.entries())
    itemRow(section, {
      clip,
      t: chapter.t,
      text: chapter.name ?? '',
      // Writes into the chapter object itself, and remove finds it by identity. Both rely on the
      // list read above holding the stored objects, not copies.
      set: (name) => (chapter.name = name),
      placeholder: t('widget.chapN', { n: i + 1 }),
      // Asks for the current time at each call, while the list stays the one this panel was built
      // with.
      isNow: () => i === at(items, here(clip)),
      buttons: [
        ['📍', () => moveHere(clip, chapter), t('widget.itemMoveHere')],
        ['✕', () => remove(clip, chapter), t('widget.itemDelete')],
      ],
    });
  const add = (): void => {
    addHere(clip);
    // Reads the list again because addHere stores a new one, in which the added chapter has its
    // own place; the entries read above don't hold it.
    typeWords(at(readChapters(w).items, here(clip)));
  };
  _btnRow(section, [[`➕ ${t('widget.chapAdd')}`, add, 'accent']]);
  // Not waited for: copy itself reports success or failure in a message.
  _btnRow(section, [[`📋 ${t('widget.chapCopy')}`, () => void copy(clip)]]);
  _hint(section, t('widget.chapHint'));
}

const ICO = { bar: '▬', title: '🪧', list: '📋' };

function barFields(section: HTMLElement, clip: WidgetClip): void {
  rebuilds(fields.toggle(section, clip, 'widget.chapNames', 'showNames'));
  // Shown as the length on the frame, so 20 at a text size of 40 reads "800 px".
  const px = (len: number): string => `${Math.round(len * clip.text.size)} px`;
  fields.number(section, clip, 'widget.progLen', [3, 60, 0.1], 'len', px);
  fields.number(section, clip, 'widget.progThick', [0.06, 1, 0.01], 'thick', percent);
  fields.toggle(section, clip, 'widget.progRound', 'round');
  fields.colour(section, clip, 'widget.progTrack', 'track');
  fields.number(section, clip, 'widget.progTrackAlpha', [0, 1, 0.01], 'trackAlpha', percent);
  const widen = (): void => {
    // Wrapped in a step because fullWidth expects its caller to hold the edit. The panel is
    // redrawn afterwards so that the length field shows the new value.
    step(() => fullWidth(clip));
    redraw('panel');
  };
  _btnRow(section, [[`↔ ${I18N.t('widget.progFullWidth')}`, widen]]);
}

function looks(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const { style } = readChapters(w);
  const styles = iconOptions(ICO, (id) => t(`widget.chapStyle.${id}`));
  // Turning to the bar replaces its stored length with the frame's width, even if another had been
  // set before.
  const choose = (id: string): void => {
    fields.write(clip, 'style')(id);
    if (id === 'bar') fullWidth(clip);
  };
  // The rows below depend on the style read when the panel was built, so a new choice has to build
  // them again.
  rebuilds(_select(section, t('widget.lookStyle'), styles, () => fields.valueOf(clip, 'style'), choose));
  // The table of contents shows no count; its numbers have a setting of their own.
  if (style !== 'list') fields.toggle(section, clip, 'widget.chapCount', 'showCount');
  if (style === 'bar') barFields(section, clip);
  if (style === 'title') {
    // Zero is put into words, since the card then stays as long as its chapter.
    const seconds = (s: number): string => (s > 0 ? `${s.toFixed(1)} s` : t('widget.chapHoldAll'));
    belowLabel(fields.number(section, clip, 'widget.chapHold', [0, 15, 0.5], 'hold', seconds));
  }
  if (style === 'list') {
    // Shows the title as stored, without the trimming of readChapters, which would take away a
    // space just typed at the end.
    _textRow(section, t('widget.tripTitle'), () => w.title, fields.write(clip, 'title'), {
      placeholder: t('widget.chapListTitlePh'),
      maxLength: 30,
    });
    fields.toggle(section, clip, 'widget.chapNumbered', 'numbered');
    fields.toggle(section, clip, 'widget.chapDimPast', 'dimPast');
  }
  fields.colour(section, clip, 'widget.accentColor', 'accent');
  // Only the bar glows, and only the other two looks are painted on a card, so each gets the
  // fields that its drawing reads.
  if (style === 'bar') fields.toggle(section, clip, 'widget.progGlow', 'glow');
  else cardFields(section, clip, fields);
}

export function chaptersPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  list(box, clip, w);
  looks(box, clip, w);
}
