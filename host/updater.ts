// Offers new versions of the program, and never gets in the way of work.
import { readFileSync } from 'node:fs';
import type { UpdateRefusal, UpdateState } from '../common/bridge';
import type { UpdateClient, UpdateEvent } from '../desktop/types';
import { push } from './state';

/** The first check doesn't compete with the loading of a project. */
const CHECK_DELAY_MS = 8000;
/** Before the second and each further attempt to download. */
const PONOWIENIA_MS = [3000, 8000, 15_000, 30_000];

const START: UpdateState = { status: 'idle', version: null, percent: 0, error: null };

let client: UpdateClient | null = null;
let isBusy = () => false;
let downloading = false;
/** The version that waits for its installation. */
let fetched: string | null = null;
let current = START;

export const state = (): UpdateState => current;

function change(fields: Partial<UpdateState>): void {
  current = { ...current, ...fields };
  push('updateState', current);
}

/** Without a client there are no updates. `busy` tells whether a film is being made. Answers what ends the updater. */
export function init(updates: UpdateClient | null, busy: () => boolean): () => void {
  client = updates;
  isBusy = busy;
  downloading = false;
  fetched = null;
  current = START;
  if (!client) {
    change({ status: 'disabled' });
    return () => {};
  }
  client.onEvent(follow);
  const firstCheck = setTimeout(() => {
    // The user may have been faster, and waits for the answer.
    if (current.silent === undefined) check(true);
  }, CHECK_DELAY_MS);
  return () => {
    clearTimeout(firstCheck);
    client = null;
  };
}

function follow(event: UpdateEvent): void {
  switch (event.kind) {
    case 'checking':
      return change({ status: 'checking', error: null });
    case 'available':
      change({ status: 'available', version: event.version });
      return goOn();
    case 'none':
      change({ status: 'current' });
      return goOn();
    case 'progress':
      // The last ones may come after the download has been given up.
      if (downloading) change({ status: 'downloading', percent: Math.round(event.percent || 0), retryIn: 0 });
      return;
    case 'downloaded':
      downloading = false;
      fetched = event.version;
      return change({ status: 'downloaded', version: event.version, percent: 100 });
    case 'error':
      console.warn('[updater] błąd aktualizacji:', event.message);
      // Of a download the retries tell.
      if (!downloading) change({ status: 'error', error: event.message });
      return goOn();
  }
}

/** After the answer to a check: it ends neither a download nor the offer to install what was downloaded. */
function goOn(): void {
  const status = downloading ? 'downloading' : fetched && fetched === current.version ? 'downloaded' : null;
  if (status && status !== current.status) change({ status });
}

/** False when there are no updates. What the check finds comes as "updateState". */
export function check(silent: boolean): boolean {
  if (!client) return false;
  const url = feedUrl(client);
  // Anyone on the user's network could put a program of their own in the update's place.
  if (url && !/^https:/i.test(url)) {
    console.warn('[updater] the address of the updates is not HTTPS:', url);
    change({ status: 'disabled' });
    return false;
  }
  change({ silent });
  client.check().catch((error: unknown) => console.warn('[updater]', error));
  return true;
}

/** "" when none is set; the client then reports that itself. */
export function feedUrl({ configFile }: UpdateClient): string {
  try {
    return feedUrlFrom(readFileSync(configFile, 'utf8'));
  } catch {
    return '';
  }
}

export const feedUrlFrom = (config: string): string =>
  /^[ \t]*url:[ \t]+(.*?)[ \t]*\r?$/m.exec(config)?.[1]!.replaceAll(/^['"]|['"]$/g, '') ?? '';

/** Answers whether a download has begun, not how it ends. */
export function download(): boolean {
  if (!client || downloading || !['available', 'downloadFailed'].includes(current.status)) return false;
  void fetchUpdate(client);
  return true;
}

async function fetchUpdate(from: UpdateClient): Promise<void> {
  downloading = true;
  change({ status: 'downloading', percent: 0, error: null, attempt: 1, retryIn: 0 });
  const { ok, error } = await pobierzZPonowieniem({
    start: () => from.download(),
    wait: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
    onRetry({ attempt, max, delay, error: reason }) {
      console.warn(`[updater] attempt ${attempt} of ${max} in ${delay} ms:`, reason);
      change({ status: 'downloading', attempt, maxAttempts: max, retryIn: Math.round(delay / 1000) });
    },
  });
  downloading = false;
  if (ok) return;
  console.warn('[updater] the download has failed:', error);
  change({ status: 'downloadFailed', retryIn: 0, error: messageOf(error) });
}

interface Retries {
  start(): Promise<unknown>;
  wait(ms: number): Promise<unknown>;
  onRetry(next: { attempt: number; max: number; delay: number; error: unknown }): void;
  pauses?: number[];
}

/** Downloads, and tries again after a pause when the connection broke. */
export async function pobierzZPonowieniem({ start, wait, onRetry, pauses = PONOWIENIA_MS }: Retries) {
  for (let attempts = 1; ; attempts++) {
    try {
      await start();
      return { ok: true, attempts };
    } catch (error) {
      const delay = pauses[attempts - 1];
      if (delay === undefined || !warto(error)) return { ok: false, attempts, error };
      onRetry({ attempt: attempts + 1, max: pauses.length + 1, delay, error });
      await wait(delay);
    }
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Whether another attempt may end better. A wrong signature comes again with the same file. */
export const warto = (error: unknown): boolean =>
  !/not signed|publisher|signature|podpis|check update first/i.test(messageOf(error));

/** Without this the update is installed when the program ends. */
export function installNow(): UpdateRefusal {
  const from = client;
  if (!from || current.status !== 'downloaded') return 'notReady';
  if (isBusy()) return 'busy';
  // The answer leaves first.
  setImmediate(() => from.quitAndInstall());
  return null;
}
