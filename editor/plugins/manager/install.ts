// Installs package files, after the user has seen what they are.
import type { PluginReport } from '../../../common/bridge';
import { turns } from '../../../common/turns';
import { zx } from '../../base/bridge';
import { reason } from '../../base/failure';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { forgetStills } from '../../library/looks/tile-picture';
import { Plugins } from '../plugins';
import { refused } from './errors';
import { _oknoInstalacji } from './install-window';

async function install(path: string): Promise<boolean | undefined> {
  const report = await zx.plugins.inspect(path).catch((error: unknown) => {
    U.toast(`${I18N.t('plugins.inspectError')} ${reason(error)}`, true);
  });
  if (!report) return undefined;
  if (!(await _oknoInstalacji(report))) {
    if (report.token) await zx.plugins.cancelInstall(report.token);
    return false;
  }
  const { token, manifest, tlumaczenia } = report as PluginReport;
  const answer = await zx.plugins.install(token).catch(refused);
  if (!answer.ok) {
    U.toast(`${I18N.t('plugins.installFailed')} ${answer.blad}`, true);
    return false;
  }
  // The same version may look different now.
  forgetStills();
  await Plugins.reload();
  const name = Plugins.name({ manifest, tlumaczenia });
  U.toast(`🧩 ${I18N.t('plugins.installed', { name, v: manifest.version! })}`);
  return true;
}

/** A click must mean the package that the user sees, so the next one waits. */
const inTurn = turns(1);

/** True when it was installed, undefined when the file couldn't be looked at. */
export const installFromPath = (path: string): Promise<boolean | undefined> => inTurn(() => install(path));

export async function installDialog(): Promise<void> {
  const path = await zx.plugins.pick();
  if (path) await installFromPath(path);
}
