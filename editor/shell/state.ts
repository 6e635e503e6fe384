// What the shell of the window remembers.
import { zx } from '../base/bridge';

export const state = {
  version: zx.version,
};
