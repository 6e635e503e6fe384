// The properties panel of a chart.
import type { WidgetClip } from '../../core/types';
import { dataSection } from './data';
import { fieldsOf } from './fields';
import { lookSection, timeSection } from './look';
import { pictureSection } from './pictures';
import { bodySection, cameraSection, flightSection } from './scene';

export function props(box: HTMLElement, clip: WidgetClip): void {
  const fields = fieldsOf(clip);
  dataSection(box, clip, fields);
  pictureSection(box, clip, fields);
  timeSection(box, clip, fields);
  lookSection(box, clip, fields);
  if (clip.text.widget.kind === 'chartTour') {
    flightSection(box, fields);
    bodySection(box, fields);
  }
  if (clip.text.widget.kind === 'chartBars3d') cameraSection(box, fields);
}
