// The ribbon's two folder buttons: where the project lies, and where its films go.
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { exportFolder, keepExportFolder } from '../../export/dialog/export-folder';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';

export async function showProjectFile(): Promise<void> {
  if (S.projectPath) await zx.showInFolder(S.projectPath);
  else U.toast(I18N.t('app.projectNoFileYet'));
}

/** Asks for a folder when there is none, or none any more. */
export async function openExportFolder(): Promise<void> {
  const known = exportFolder();
  if (known && (await zx.openFolder(known))) return;
  // One notice takes the other's place, and that a folder has gone is the news.
  if (known) U.toast(`${I18N.t('app.exportDirGone')} ${known}`, true);
  else U.toast(I18N.t('app.pickExportDir'));
  const chosen = await zx.pickFolder();
  if (!chosen) return;
  keepExportFolder(chosen);
  await zx.openFolder(chosen);
}
