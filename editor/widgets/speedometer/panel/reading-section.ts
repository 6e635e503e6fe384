// The section of the panel that says where the values come from: a film's display, or keys.
import { redraw } from '../../../base/redraw';
import { el, textEl } from '../../../base/window/elements';
import { letGo, takeInHand } from '../../../base/window/hand';
import { I18N } from '../../../i18n/i18n';
import { KF } from '../../../model/keyframes';
import { localTime } from '../../../model/prop-access';
import { step } from '../../../panels/kit/gesture';
import { _hint } from '../../../panels/kit/hint';
import { onRefresh } from '../../../panels/kit/refresh';
import { makeRow } from '../../../panels/kit/row';
import { inEach } from '../../../panels/kit/run-set';
import { _section } from '../../../panels/kit/section';
import { _btnRow, _select, checkBox } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import { seconds } from '../../../panels/tabs/formats';
import { keyTime } from '../../../playback/key-time';
import { Playback } from '../../../playback/playback';
import { belowLabel } from '../../core/panel/rows';
import type { WidgetClip } from '../../core/types';
import { ENOUGH_READ, percentOf } from '../reading/plan';
import { analyze } from '../reading/analyze';
import { coverage } from '../reading/ranges';
import { teach, testNow } from '../reading/shown-digits';
import { learnedDigits } from '../reading/templates';
import { jumpKey, keyHere, secondAt, setAnimated } from '../region/keys';
import { pickRegion } from '../region/pick';
import { _keyIndexAt, isAnimated } from '../region/region';
import { _scheduleReread, isRereadComing } from '../region/reread';
import { readingOf, settingsOf } from '../settings';
import type { SpeedoReading } from '../types';
import { isOfOther } from '../values/speedos';
import { manualValue } from '../values/value-at';

/** Percent of the widget: a larger part without readings is a warning. */
const ENOUGH_COVERED = 97;
const LONGEST_NUMBER = 6;

/** Texts that follow the playhead and the reading. */
function notes(section: HTMLElement, texts: () => string[]): void {
  // The wrapper stays in the section and only its paragraphs are replaced, so a refresh doesn't
  // need the whole panel built again. `texts` runs each time and must read what may have changed
  // by itself.
  const shown = el('div');
  const show = (): void => shown.replaceChildren(...texts().map((text) => textEl('p', 'hint', text)));
  show();
  onRefresh(shown, show, () => true);
  section.append(shown);
}

/** What is known of the film, and what the user may have to do. */
function statusOf(clip: WidgetClip): string[] {
  const { t } = I18N;
  const read = readingOf(clip.text.widget);
  // Without a region nothing else can be said, so this is the only line.
  if (!read) return [`⚠️ ${t('widget.noRegion')}`];
  const lines = read.stats ? statsOf(clip, read.stats) : [`⏳ ${t('widget.notRead')}`];
  // Decides between telling the user that a new reading is on its way and asking for a click.
  const isComing = isRereadComing(clip.id);
  // A reading of another film comes before dirty stretches: all of it is out of date then, so the
  // second message would add nothing.
  if (isOfOther(read))
    lines.push(isComing ? `🔄 ${t('widget.otherFilmSoon')}` : `⚠️ ${t('widget.otherFilm')}`);
  else if (read.dirty.length > 0)
    lines.push(isComing ? `🔄 ${t('widget.dirty')}` : `⚠️ ${t('widget.outOfDate')}`);
  return lines;
}

function statsOf(clip: WidgetClip, { n, ok, max }: NonNullable<SpeedoReading['stats']>): string[] {
  const { t } = I18N;
  const pct = percentOf(ok, n);
  // Rounded before it is compared: 96.6% counts as 97 and gives no warning, 96.4% gives one with
  // 96.
  const covered = Math.round(coverage(clip) * 100);
  const { unit } = settingsOf(clip.text.widget);
  const stats = t('widget.readStats', { pct, max: max === null ? '—' : Math.round(max), unit });
  // The unit may be empty, and trimming takes off the space it would leave at the end.
  return [
    `${pct >= ENOUGH_READ ? '✅' : '⚠️'} ${stats.trim()}`,
    ...(covered < ENOUGH_COVERED ? [`⚠️ ${t('widget.coverage', { pct: covered })}`] : []),
  ];
}

function regionControls(section: HTMLElement, clip: WidgetClip, read: SpeedoReading): void {
  const { t } = I18N;
  checkBox(
    section,
    t('widget.regionAnim'),
    () => isAnimated(read),
    (on) => {
      // Wrapped in a step, so that one undo takes back the switch and the points together.
      step(() => setAnimated(clip, on));
      redraw('panel', 'timeline', 'frame');
      // Only switching off asks for a new reading here.
      if (!on) _scheduleReread(clip);
    },
  );
  // The buttons and the count make sense only with points. The redraw after the check box is what
  // makes them appear.
  if (!isAnimated(read)) return;
  _btnRow(section, [
    ['⏮', () => void jumpKey(clip, -1), 'ghost narrow', t('widget.regionKeyPrev')],
    [`◆ ${t('widget.regionKeyAdd')}`, () => void keyHere(clip)],
    [`✕ ${t('widget.regionKeyDel')}`, () => void keyHere(clip, true)],
    ['⏭', () => void jumpKey(clip, 1), 'ghost narrow', t('widget.regionKeyNext')],
  ]);
  notes(section, () => {
    const now = secondAt(read, Playback.editTime());
    // Index 0 is the first point, so the test is for not negative. Where secondAt gives null only
    // the mark is dropped; the count stays.
    const isHere = now !== null && _keyIndexAt(read, now) >= 0;
    const here = isHere ? ` · ◆ ${t('widget.regionKeyHere')}` : '';
    return [t('widget.regionKeys', { n: read.keys.length }) + here];
  });
}

function teaching(section: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  const w = clip.text.widget;
  const field = el('input');
  Object.assign(field, { inputMode: 'decimal', maxLength: LONGEST_NUMBER, placeholder: '87' });
  const learn = (): void => void teach(clip, field.value);
  field.addEventListener('keydown', (press) => {
    if (press.key !== 'Enter') return;
    // Keeps the Enter from also reaching handlers further up the page.
    press.stopPropagation();
    learn();
  });
  // The panel isn't built anew while the user types.
  const end = (): void => letGo(end);
  // The hold is taken and let go with the same function object, so `end` must not be replaced by a
  // new arrow in either listener.
  field.addEventListener('focus', () => takeInHand(end));
  field.addEventListener('blur', end);
  const button = textEl('button', 'btn ghost', `🎓 ${t('widget.teach')}`);
  button.addEventListener('click', learn);
  makeRow(section, t('widget.teachLabel'), field, button);
  // Taken once per build, and the note below shows this list even when it is refreshed. A change
  // in the learned digits shows only after the panel is redrawn.
  const digits = learnedDigits(w);
  notes(section, () => [t('widget.learned', { d: digits.join(' ') || t('widget.learnedNone') })]);
  if (digits.length === 0) return;
  const forget = (): void => {
    step(() => (w.learned = []));
    redraw('panel');
  };
  _btnRow(section, [[`✕ ${t('widget.forget')}`, forget]]);
}

function fromFilm(section: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  const read = readingOf(clip.text.widget);
  // statusOf fetches the reading anew at each refresh, whereas `read` above is from the time of
  // building and only decides which controls there are.
  notes(section, () => statusOf(clip));
  // Marking the area is the primary button until there is one, and then steps back to a plain one.
  _btnRow(section, [
    [
      `📐 ${t(read ? 'widget.pickAgain' : 'widget.pick')}`,
      () => pickRegion(clip),
      read ? 'ghost' : 'primary',
    ],
    [`🔄 ${t('widget.reread')}`, () => void analyze(clip)],
  ]);
  // The region's points, the test and the teaching all need a marked area.
  if (!read) return;
  regionControls(section, clip, read);
  _hint(section, t('widget.regionHint'));
  _btnRow(section, [[`🔍 ${t('widget.testHere')}`, () => testNow(clip)]]);
  teaching(section, clip);
}

function byHand(section: HTMLElement, clip: WidgetClip): void {
  const { min, max, unit } = settingsOf(clip.text.widget);
  // Keys are kept in the clip's own time. It is a function because the playhead moves while the
  // panel stays.
  const now = (): number => localTime(clip, keyTime());
  const set = (value: number): void => {
    // Once this clip has keys, the value goes into a key at the playhead, and `manual` as well as
    // the other selected clips are left alone. Without keys it becomes the `manual` value of each
    // selected clip that qualifies.
    if (KF.has(clip, 'gauge')) KF.set(clip, 'gauge', now(), value);
    // Others that are read from a film or have keys keep their values.
    else
      inEach((each) => {
        const { widget } = each.text!;
        if (widget!.source === 'manual' && !KF.has(each, 'gauge')) widget!.manual = value;
      });
  };
  const fmt = (value: number): string => `${Math.round(value)} ${unit}`.trim();
  const get = (): number => manualValue(clip, now());
  // The range always takes in 0 to 1, whatever the scale: one from 40 to 200 gives a slider from 0
  // to 200, so values below the scale can be set too.
  _slider(section, I18N.t('widget.manualValue'), Math.min(0, min), Math.max(1, max), 1, get, set, fmt, {
    clip,
    prop: 'gauge',
  });
}

export function readingSection(box: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  const w = clip.text.widget;
  // The last argument is not translated: in lower case it is the section's data-key, by which the
  // page test finds it.
  const section = _section(box, `📷 ${t('widget.readSection')}`, 'Odczyt z filmu');
  const sources = [
    ['video', t('widget.sourceVideo')],
    ['manual', t('widget.sourceManual')],
  ] as const;
  const source = _select(
    section,
    t('widget.source'),
    sources,
    () => w.source,
    (chosen) => {
      w.source = chosen;
      // The two sources have different controls and hints, so the panel has to be built again.
      redraw('panel');
    },
  );
  belowLabel(source);
  const isManual = w.source === 'manual';
  if (isManual) byHand(section, clip);
  else fromFilm(section, clip);
  // Read through settingsOf but written to the widget itself. The slider is there for both
  // sources.
  const steady = (): number => settingsOf(w).smooth;
  _slider(section, t('widget.smooth'), 0, 2, 0.05, steady, (smooth) => (w.smooth = smooth), seconds);
  // `as const` keeps the names literal, so that the text key put together below is checked by its
  // type.
  for (const hint of isManual ? (['manualHint'] as const) : (['readHint', 'teachHint'] as const))
    _hint(section, t(`widget.${hint}`));
}
