// Controls of the panel for settings that several kinds of widgets have.
import { recordFields } from '../../../panels/tabs/record-fields';
import { defaults } from '../kinds';
import type { WidgetClip } from '../types';

/** Controls for settings that several kinds have; what is missing has the default of its kind. */
export const sharedFields = <Settings extends object>() =>
  recordFields<'widget', Settings>(
    'widget',
    ({ text }) => defaults((text as WidgetClip['text']).widget.kind) as object as Settings,
  );
