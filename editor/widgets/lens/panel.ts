// The sections of a magnifier in the properties panel.
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { _btnRow, iconOptions } from '../../panels/kit/simple';
import { degrees, percent, px } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { _textRow, belowLabel, optionsOf, rebuilds } from '../core/panel/rows';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { arrowWidth } from './callout';
import { zoomText } from './draw';
import { pickSource } from './pick';
import { type Lens, lensDefaults, magnifies, readLens, SHAPE_ICO, ZOOM_MAX } from './settings';

const fields = recordFields('widget', lensDefaults);

/** One of eight arrows. */
const dirGlyph = (angle: number): string =>
  [...'→↘↓↙←↖↑↗'][Math.round((((angle % 360) + 360) % 360) / 45) % 8];

function glass(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const now = readLens(w);
  const isLarger = magnifies(now);
  const section = _section(box, `🔍 ${t('widget.lens')}`, 'Lupa');
  const zoom = (z: number): string => (magnifies({ zoom: z }) ? zoomText(z) : t('widget.lensNoZoom'));
  const slider = fields.number(section, clip, 'widget.lensZoom', [1, ZOOM_MAX, 0.1], 'zoom', zoom);
  rebuilds(slider);
  belowLabel(slider);
  if (isLarger) {
    const sources = optionsOf('widget.lensSource', ['under', 'point']);
    const source = fields.choice(section, clip, 'widget.lensSource', sources, 'source');
    rebuilds(source);
    belowLabel(source);
    _btnRow(section, [[`📍 ${t('widget.lensPick')}`, () => pickSource(clip), 'accent']]);
    if (now.source === 'point') fields.toggle(section, clip, 'widget.lensShowSrc', 'showSrc');
  }
  const diameter = (radius: number): string => px(2 * radius);
  fields.number(section, clip, 'widget.lensSize', [20, 600, 1], 'radius', diameter);
  const shapes = iconOptions(SHAPE_ICO, (id) => t(`widget.lensShape.${id}`));
  fields.choice(section, clip, 'widget.lensShape', shapes, 'shape');
  _hint(section, t(isLarger ? 'widget.lensHint' : 'widget.lensHintRing'));
}

function looks(box: HTMLElement, clip: WidgetClip, { radius, handle, ...now }: Lens): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd lupy');
  const offAtNone = (fmt: (value: number) => string) => (value: number) =>
    value <= 0.001 ? t('widget.off') : fmt(value);
  const ring = offAtNone((share) => px(radius * share));
  fields.colour(section, clip, 'widget.lensRing', 'ringColor');
  fields.number(section, clip, 'widget.lensRingW', [0, 0.2, 0.005], 'ringW', ring);
  fields.toggle(section, clip, 'widget.lensEdge', 'edge');
  fields.toggle(section, clip, 'widget.lensShadow', 'shadow');
  if (magnifies(now)) fields.toggle(section, clip, 'widget.lensGlass', 'glass');
  rebuilds(fields.toggle(section, clip, 'widget.lensHandle', 'handle'));
  if (handle) {
    fields.number(section, clip, 'widget.lensHandleAng', [0, 359, 1], 'handleAng', degrees);
    fields.colour(section, clip, 'widget.lensHandleColor', 'handleColor');
  }
  fields.number(section, clip, 'widget.lensDim', [0, 0.85, 0.01], 'dim', offAtNone(percent));
}

function words(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🏷️ ${t('widget.lensCallout')}`, 'Podpis i strzałka');
  _textRow(section, t('widget.lensLabel'), () => fields.valueOf(clip, 'label'), fields.write(clip, 'label'), {
    placeholder: t('widget.lensLabelPh'),
    maxLength: 60,
  });
  fields.toggle(section, clip, 'widget.lensArrow', 'arrow');
  const direction = (angle: number): string => `${degrees(angle)} ${dirGlyph(angle)}`;
  const length = (share: number): string => px(readLens(w).radius * share);
  const width = (arrowW: number): string => px(arrowWidth(clip.text, { ...readLens(w), arrowW }));
  fields.number(section, clip, 'widget.lensAng', [0, 359, 1], 'callAng', direction);
  fields.number(section, clip, 'widget.lensLen', [0.15, 3, 0.05], 'callLen', length);
  fields.number(section, clip, 'widget.lensArrowW', [0.01, 0.12, 0.005], 'arrowW', width);
  fields.colourOpt(section, clip, 'widget.lensArrowColor', 'arrowColor', readLens(w).ringColor);
  _hint(section, t('widget.lensCalloutHint'));
}

export function lensPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  glass(box, clip, w);
  looks(box, clip, readLens(w));
  words(box, clip, w);
}
