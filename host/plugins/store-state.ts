// What the program remembers about plugins, apart from their files.
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { PluginSignature } from '../../common/bridge';
import { isRecord } from '../../common/records';
import { writeFileSafely } from '../../desktop/safe-write';
import { state } from '../state';

interface StoreState {
  /** Ids of installed plugins that the user has switched off, each with false. */
  wlaczone: Record<string, unknown>;
  /** Who signed an installed plugin, by its id. */
  podpisy: Record<string, unknown>;
  /** Creator mode is on. */
  dev: boolean;
}

const path = () => join(state.dataFolder, 'plugins.json');

const recordOr = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});

export async function czytajStan(): Promise<StoreState> {
  const stored = await readFile(path(), 'utf8')
    .then((text): unknown => JSON.parse(text))
    .catch(() => null);
  const { wlaczone, podpisy, dev, ...others } = recordOr(stored);
  return { ...others, wlaczone: recordOr(wlaczone), podpisy: recordOr(podpisy), dev: dev === true };
}

/** False when it couldn't be written: then nothing has changed. */
export async function changeState(change: (state: StoreState) => void): Promise<boolean> {
  const changed = await czytajStan();
  change(changed);
  return writeFileSafely(path(), JSON.stringify(changed, null, 1)).then(
    () => true,
    (error: unknown) => {
      console.warn('plugins.json:', error);
      return false;
    },
  );
}

export function signatureOf({ podpisy }: StoreState, id: string): PluginSignature {
  const { stan, signer } = recordOr(podpisy[id]);
  return stan === 'ok' ? { stan, signer: String(signer) } : { stan: 'brak' };
}
