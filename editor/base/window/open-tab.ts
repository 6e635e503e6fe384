// Which tab the properties panel shows; anybody may open one.
import { redraw } from '../redraw';

export const panelTab = { id: '' };

export function openTab(id: string): void {
  panelTab.id = id;
  redraw('panel');
}
