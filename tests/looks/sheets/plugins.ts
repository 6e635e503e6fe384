// A sheet of the widgets in tests/plugins, as they look before anybody has set them, and without what logic draws.
import type { WidgetDefinition } from '../../../common/bridge';
import { sprawdzWidget } from '../../../common/plugins/checks/widget';
import { Plugins, type Plugin } from '../../../editor/plugins/plugins';
import { overFilms, SECONDS, type Sheet } from './film';

const files = import.meta.glob('../../plugins/*/widgets/*.json', { eager: true, import: 'default' });
const widgets = Object.fromEntries(
  Object.values(files)
    .map((file) => sprawdzWidget(file).widget!)
    .filter(({ layers }) => layers.some(({ clip, slot }) => clip.type !== 'logic' && !slot))
    .map((widget) => [widget.id, widget]),
);

const id = 'com.example.all';

/** Here no host lists them. */
function list(): void {
  if (Plugins.list.length > 0) return;
  for (const { layers } of Object.values<WidgetDefinition>(widgets))
    for (const layer of layers) layer.clip = Plugins._uzupelnijKlip(layer.clip);
  Plugins.list = [{ klucz: id, ok: true, wlaczony: true, manifest: { id }, widgets } as unknown as Plugin];
}

export const PLUGINS: Record<string, Sheet> = {
  plugins: overFilms(Object.keys(widgets), [0.3, 1, 2.5, 3.8, SECONDS + 2], (widget) => {
    list();
    return { type: 'pwidget', mediaId: null, pw: { plugin: id, version: '1.0.0', widget, params: {} } };
  }),
};
