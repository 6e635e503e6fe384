// Puts a widget's clip into the project of a page test, as if its plugin were installed.
import type { WidgetDefinition } from '../../common/bridge';
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { Plugins } from '../../editor/plugins/plugins';
import { widget } from './widget';

/** A clip of 10 s, alone on the uppermost track. */
export function widgetClip(
  def: Partial<WidgetDefinition>,
  params: Record<string, unknown> = {},
  changes: Partial<Clip> = {},
): Clip {
  const whole = widget(def);
  for (const one of whole.layers) one.clip = Plugins._uzupelnijKlip(one.clip);
  const plugin = {
    klucz: 'k',
    zrodlo: 'installed',
    ok: true,
    wlaczony: true,
    manifest: { id: 'pl.x', version: '1.0.0', name: { en: 'Trip' } },
    tlumaczenia: {},
    sciezki: {},
    widgets: { test: whole },
  };
  Plugins.list = [plugin] as never;
  Plugins.rev++;
  const clip: Clip = {
    ...S.makeClip(null, 0, 10),
    type: 'pwidget',
    pw: { plugin: 'pl.x', version: '1.0.0', widget: 'test', params },
    ...changes,
  };
  S.project.tracks[0].clips = [clip];
  return clip;
}
