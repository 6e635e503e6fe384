// The folder that films are exported to, shared by the export dialog and the ribbon.
import { byId } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';

const KEY = 'zx-export-dir';

/** "" when none has been chosen yet. */
export const exportFolder = (): string => settings.getItem(KEY) ?? '';

export function keepExportFolder(folder: string): void {
  settings.setItem(KEY, folder);
  byId<HTMLInputElement>('expDir').value = folder;
}
