// The data of a chart: typed, pasted or loaded from a file, with a line that tells what was understood.
import { debounce } from '../../../base/debounce';
import { redraw } from '../../../base/redraw';
import { pickFile } from '../../../base/window/dialogs/pick-file';
import { el } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { step } from '../../../panels/kit/gesture';
import { _hint } from '../../../panels/kit/hint';
import { onRefresh, refreshControls } from '../../../panels/kit/refresh';
import { alone } from '../../../panels/kit/run-set';
import { _section } from '../../../panels/kit/section';
import { _btnRow, _select } from '../../../panels/kit/simple';
import { wireTyping } from '../../../panels/kit/typing';
import { ico, name } from '../../core/kinds';
import type { WidgetClip } from '../../core/types';
import { settleLook } from '../../looks/remember';
import { D } from '../data/d';
import { withPlainFigures } from '../data/incoming';
import { type ChartKind, KINDS, ofKind, readChart } from '../settings';
import type { Fields } from './fields';
import { ENDINGS, readDataFile } from './read-file';

const TYPED_MS = 300;

function kindList(section: HTMLElement, clip: WidgetClip): void {
  const options = KINDS.map((kind) => [kind, `${ico(kind)} ${name(kind)}`] as const);
  const change = (kind: string): void => {
    // The others that are selected stay of their kind.
    alone((each) => {
      each.text!.widget = ofKind(each.text!.widget!, kind as ChartKind);
      settleLook(each as WidgetClip);
    });
    redraw('panel', 'timeline');
  };
  _select(section, I18N.t('chart.type'), options, () => clip.text.widget.kind, change);
}

function showStatus(line: HTMLElement, text: string): void {
  const data = D.parse(text);
  line.classList.toggle('error', !data.ok && data.err !== 'empty');
  if (!data.ok) line.textContent = I18N.t(data.err === 'empty' ? 'chart.usingSample' : 'chart.parseErr');
  else {
    const counts = { p: data.periods.length, c: data.cats.length };
    const understood = I18N.t(data.periods.length > 1 ? 'chart.parsed' : 'chart.parsedOne', counts);
    const filled = data.gaps > 0 && I18N.t('chart.gapsFilled', { n: data.gaps });
    const unclear = data.isUnclear && I18N.t('chart.unclear');
    line.textContent = [understood, filled, unclear].filter(Boolean).join(' · ');
  }
}

/** Puts in what is pasted or dropped as the browser would, so that it can be undone in the field too. */
function insertPlain({ value, selectionStart, selectionEnd }: HTMLTextAreaElement, event: InputEvent): void {
  const { data, inputType } = event;
  if (!data || !['insertFromPaste', 'insertFromDrop'].includes(inputType)) return;
  const text = value.slice(0, selectionStart) + data + value.slice(selectionEnd);
  const plain = withPlainFigures(text, selectionStart, selectionStart + data.length);
  if (plain === data) return;
  event.preventDefault();
  document.execCommand('insertText', false, plain);
}

function dataBox(section: HTMLElement, clip: WidgetClip): void {
  const stored = (): string => readChart(clip.text.widget).data;
  const field = Object.assign(el('textarea'), {
    rows: 8,
    spellcheck: false,
    placeholder: I18N.t('chart.dataPh'),
    ariaLabel: I18N.t('chart.data'),
  });
  const status = el('p', 'hint');
  const show = (): void => {
    if (field.value !== stored()) field.value = stored();
    // The rows of a table stay rows.
    field.wrap = field.value ? 'off' : 'soft';
    showStatus(status, stored());
  };
  wireTyping(field, (data) => alone(({ text }) => (text!.widget!.data = data)));
  field.addEventListener('beforeinput', (event) => insertPlain(field, event));
  field.addEventListener('input', show);
  // The rows of the pictures follow the names.
  field.addEventListener('input', debounce(refreshControls, TYPED_MS));
  onRefresh(field, show);
  show();
  section.append(field, status);

  const put = (data: string): void => {
    // A file takes its time, and an undo puts another record in the place of the clip's.
    const now = S.findClip(clip.id)?.clip as WidgetClip | undefined;
    if (!now?.text?.widget) return;
    step(() => (now.text.widget.data = data));
    refreshControls();
    redraw('frame');
  };
  const load = (file: File): unknown => readDataFile(file, (text) => put(withPlainFigures(text)));
  field.addEventListener('drop', (event) => {
    const [file] = event.dataTransfer!.files;
    if (!file || !ENDINGS.some((ending) => file.name.toLowerCase().endsWith(ending))) return;
    event.preventDefault();
    // The field can't undo it, the film can.
    field.blur();
    void load(file);
  });
  _btnRow(section, [
    [`📋 ${I18N.t('chart.sample')}`, () => put(D.SAMPLE)],
    [`📂 ${I18N.t('chart.loadFile')}`, () => pickFile(ENDINGS.join(), load)],
    ['✕', () => put(''), 'ghost narrow', I18N.t('chart.clear')],
  ]);
}

export function dataSection(box: HTMLElement, clip: WidgetClip, fields: Fields): void {
  const section = _section(box, `📈 ${I18N.t('chart.data')}`, 'Dane wykresu');
  kindList(section, clip);
  dataBox(section, clip);
  _hint(section, I18N.t('chart.dataHint'));
  fields.toggle(section, 'chart.showTitle', 'showTitle');
  if (fields.read().showTitle) fields.words(section, 'chart.title', 'title', 80, I18N.t('chart.titlePh'));
  fields.words(section, 'chart.prefix', 'prefix', 8, '$');
  fields.words(section, 'chart.suffix', 'suffix', 12, ' km/h');
  _select(
    section,
    I18N.t('chart.decimals'),
    [['auto', I18N.t('chart.decAuto')], ...['0', '1', '2'].map((n) => [n, n] as const)],
    () => fields.read().decimals,
    (digits) => fields.write('decimals')(digits === 'auto' ? digits : Number(digits)),
  );
  fields.toggle(section, 'chart.compact', 'compact');
  fields.number(section, 'chart.topN', 'topN', [1, 30, 1], String);
  if (['chartColumns', 'chartBars3d'].includes(clip.text.widget.kind))
    fields.toggle(section, 'chart.sort', 'sort');
}
