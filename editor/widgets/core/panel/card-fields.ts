// The controls of a dark card, for every kind that has one.
import { percent } from '../../../panels/tabs/formats';
import type { recordFields } from '../../../panels/tabs/record-fields';
import type { Card } from '../card';
import { rebuilds } from './rows';
import type { WidgetClip } from '../types';

type Fields = Pick<
  ReturnType<typeof recordFields<'widget', Card>>,
  'toggle' | 'colour' | 'number' | 'valueOf'
>;

/**
 * The rows for colour and opacity are built only while the card is switched on.
 */
export function cardFields(section: HTMLElement, clip: WidgetClip, fields: Fields): void {
  // A change of this switch redraws the panel, because the check below decides just once, while
  // building, whether the other rows exist.
  rebuilds(fields.toggle(section, clip, 'widget.tripPanel', 'panel'));
  if (!fields.valueOf(clip, 'panel')) return;
  fields.colour(section, clip, 'widget.tripPanelColor', 'panelColor');
  fields.number(section, clip, 'widget.progTrackAlpha', [0, 1, 0.01], 'panelAlpha', percent);
}
