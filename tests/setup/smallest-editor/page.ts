// The smallest editor: the bridge, the window's guard, and answers to close requests that a test lays ready.
import { installGuard } from '../../../desktop/page/guard';
import { openExternal, zx } from '../../../editor/base/bridge';

const answers: ('asking' | 'close' | 'cancel')[] = [];
Object.assign(globalThis, { answers });

installGuard({ openExternal });
zx.on('closeRequest', () => {
  for (const status of answers.splice(0)) zx.closeAnswer({ status });
});
document.title = 'ready';
