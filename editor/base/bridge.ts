// The page's road to the host: `zx`.
import type { HostApi } from '../../common/bridge';

declare global {
  var zx: HostApi;
}

export const zx = globalThis.zx;
