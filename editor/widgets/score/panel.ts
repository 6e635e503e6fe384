// The sections of a scoreboard in the properties panel.
import { el } from '../../base/window/elements';
import { durShort } from '../../base/values/time-texts';
import { I18N, type TextKey } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { onRefresh } from '../../panels/kit/refresh';
import { _section } from '../../panels/kit/section';
import { _btnRow, iconOptions } from '../../panels/kit/simple';
import { recordFields } from '../../panels/tabs/record-fields';
import { change, here, itemRow, timed } from '../core/items';
import { _startStopRow, _textRow, _valueRow, rebuilds } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { CLOCK_KEYS } from '../stopwatch/panel';
import {
  add,
  nameOf,
  type Point,
  readScore,
  type Score,
  scoreDefaults,
  signOf,
  standingAt,
  TEAMS,
  teamOf,
} from './events';

const fields = recordFields('widget', scoreDefaults);

type Words = 'teamA' | 'teamB' | 'flashText' | 'period';

/**
 * A null example leaves the placeholder empty, as the two team names do.
 */
function words(
  section: HTMLElement,
  clip: WidgetClip,
  [label, field, example, maxLength]: [TextKey, Words, TextKey | null, number],
): HTMLElement {
  const placeholder = example ? I18N.t(example) : '';
  const get = (): string => fields.valueOf(clip, field);
  return _textRow(section, I18N.t(label), get, fields.write(clip, field), { placeholder, maxLength });
}

/**
 * The buttons and the list keep the team names read once here, while the score line reads the
 * settings anew whenever it is shown. That is why the name fields in scorePanel are wrapped in
 * rebuilds.
 */
function points(section: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const now = readScore(w);
  const line = el('p', 'widget-score num');
  // Both the points and the moment that here(clip) gives can change while the panel stays open, so
  // nothing is taken from now.
  const show = (): void => {
    const board = readScore(w);
    const { A, B } = standingAt(board, here(clip));
    line.textContent = `${board.teamA} ${A.now} : ${B.now} ${board.teamB}`;
  };
  show();
  onRefresh(line, show, () => true);
  section.append(line);
  // One row of buttons for each direction, with a button per team; d goes to add as the step that
  // is stored with the point.
  for (const [d, sign, look] of [
    [1, '+1', 'accent'],
    [-1, '−1', 'ghost'],
  ] as const)
    _btnRow(
      section,
      TEAMS.map((team) => [`${sign} ${nameOf(now, team)}`, () => add(clip, team, d), look]),
    );
  for (const point of now.events) {
    // Points are told apart by identity, so of two equal ones at the same moment only the clicked
    // one goes. This needs timed to hand back the very objects listed in now.events; copies would
    // never match. The result goes into w, as now is a separate object made by readScore.
    const remove = (): void =>
      change(clip, () => (w.events = timed<Point>(w.events).filter((one) => one !== point)));
    itemRow(section, {
      clip,
      t: point.t,
      text: `${signOf(point)} ${nameOf(now, teamOf(point))}`,
      buttons: [['✕', remove, I18N.t('widget.itemDelete')]],
    });
  }
}

const WHOLE = {
  // Takes the leading digits and drops the rest: "7.9" gives 7 and "12x" gives 12. Empty text or a
  // minus sign gives undefined, so no negative base score can be typed.
  read: (typed: string): number | undefined =>
    /^\s*\d+/.test(typed) ? Number.parseInt(typed, 10) : undefined,
  show: String,
};

const CLOCK = {
  read(typed: string): number | undefined {
    // Minutes, then seconds if there are any, as a number of seconds: "45" gives 2700 and "45:30"
    // gives 2730. Seconds above 59 are carried over, so "1:75" gives 135, while a bare "45:" does
    // not match.
    const found = /^\s*(\d{1,3})(?::(\d\d?))?\s*$/.exec(typed);
    return found ? 60 * Number(found[1]) + Number(found[2] ?? 0) : undefined;
  },
  show: durShort,
};

/**
 * The start, stop and offset rows exist only while the clock is on, so its toggle has to rebuild
 * the panel. The period stays editable either way.
 */
function match(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `⏱️ ${t('widget.scClockSec')}`, 'Zegar meczu');
  rebuilds(fields.toggle(section, clip, 'widget.scClock', 'showClock'));
  if (readScore(w).showClock) {
    _startStopRow(section, clip, w, CLOCK_KEYS);
    const get = (): number => fields.valueOf(clip, 'clockOffset');
    const set = fields.write(clip, 'clockOffset');
    // Six characters are just enough for three digits of minutes with seconds, such as "120:00".
    const options = { placeholder: '45:00', maxLength: 6 };
    _valueRow(section, t('widget.scClockFrom'), get, set, CLOCK, options).title = t('widget.scClockFromTip');
  }
  words(section, clip, ['widget.scPeriod', 'period', 'widget.scPeriodPh', 20]);
}

/**
 * The keys are the values stored in look and also the endings of the translation keys, so a new
 * look needs an entry here and a text.
 */
const ICO = { broadcast: '📺', boxes: '🔲', minimal: '➖' };

/**
 * Only "broadcast" offers these colours, and the clock's colour also needs the clock to be on.
 * Changing the look therefore rebuilds the panel, so that the rows match it.
 */
function looks(box: HTMLElement, clip: WidgetClip, { look, showClock }: Score): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd widżetu');
  const styles = iconOptions(ICO, (id) => t(`widget.scLook.${id}`));
  rebuilds(fields.choice(section, clip, 'widget.lookStyle', styles, 'look'));
  if (look !== 'broadcast') return;
  fields.colour(section, clip, 'widget.tripPanelColor', 'bg');
  fields.colour(section, clip, 'widget.scScoreBg', 'scoreBg');
  fields.colour(section, clip, 'widget.scScoreInk', 'scoreInk');
  if (showClock) fields.colour(section, clip, 'widget.scClockBg', 'accent');
}

export function scorePanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🏆 ${t('widget.score')}`, 'Tablica wyników');
  rebuilds(words(section, clip, ['widget.scTeamAL', 'teamA', null, 18]));
  fields.colour(section, clip, 'widget.scColorA', 'colorA');
  rebuilds(words(section, clip, ['widget.scTeamBL', 'teamB', null, 18]));
  fields.colour(section, clip, 'widget.scColorB', 'colorB');
  points(section, clip, w);
  for (const team of TEAMS) {
    // Without "as const" this would be a plain string, which could not stand for one of the
    // settings' own keys.
    const field = `base${team}` as const;
    const label = t(`widget.scBase${team}`);
    const get = (): number => fields.valueOf(clip, field);
    const row = _valueRow(section, label, get, fields.write(clip, field), WHOLE, { maxLength: 3 });
    // Brings up a keypad of digits on touch screens; what is accepted is still decided by WHOLE.
    row.inputMode = 'numeric';
  }
  words(section, clip, ['widget.scFlash', 'flashText', 'widget.scFlashPh', 16]);
  _hint(section, t('widget.scHint'));
  match(box, clip, w);
  looks(box, clip, readScore(w));
}
