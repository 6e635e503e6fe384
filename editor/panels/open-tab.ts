// Which tab the properties panel shows; anybody may open one.
import { redraw } from '../base/redraw';

export const panelTab = { id: '' };

export function openTab(id: string): void {
  panelTab.id = id;
  redraw('panel');
}
