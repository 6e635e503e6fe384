// The program: runs until its window is closed.
import { endProcess } from '../desktop/end-process';
import { useUtf8 } from '../desktop/system/locale';
import { AlreadyRunning } from '../desktop/system/single';
import { startHost } from './start';

/** A terminal and the script that started us may both pass the same Ctrl+C on. */
const SAME_PRESS_MS = 1000;

// A fault in one job must not take the window down, and unsaved work with it.
process.on('uncaughtException', (error) => console.error(error));

useUtf8();

try {
  const host = await startHost({
    data: process.env.TAVELO_DATA,
    debugPort: process.env.TAVELO_DEBUG === '1',
  });

  let lastPress = 0;
  const interrupt = () => {
    if (Date.now() - lastPress < SAME_PRESS_MS) return;
    lastPress = Date.now();
    if (host.isAsking()) void host.stop();
    else {
      host.requestClose();
      setTimeout(() => {
        if (host.isAsking()) console.log('The editor still asks. Ctrl+C again ends the program at once.');
      }, SAME_PRESS_MS);
    }
  };
  process.on('SIGINT', interrupt);
  process.on('SIGTERM', interrupt);
  process.on('SIGHUP', host.requestClose);

  await host.ended;
} catch (error) {
  if (error instanceof AlreadyRunning) console.log(error.message);
  else {
    console.error(error instanceof Error ? error.message : error);
    process.exitCode = 1;
  }
}
// A child process that still finishes a recording goes on without us.
endProcess();
