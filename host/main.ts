// The program: runs until its window is closed.
import { AlreadyRunning, startHost } from './start';

/** A terminal and the script that started us may both pass the same Ctrl+C on. */
const SAME_PRESS_MS = 1000;

// A fault in one job must not take the window down, and unsaved work with it.
process.on('uncaughtException', (error) => console.error(error));

try {
  const host = await startHost({ debugPort: process.env.TAVELO_DEBUG === '1' });

  let firstAsked = 0;
  const interrupt = () => {
    if (!firstAsked) {
      firstAsked = Date.now();
      host.requestClose();
      setTimeout(
        () => console.log('The editor still asks. Ctrl+C again ends the program at once.'),
        SAME_PRESS_MS,
      );
    } else if (Date.now() - firstAsked > SAME_PRESS_MS) void host.stop();
  };
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, interrupt);

  await host.ended;
} catch (error) {
  if (!(error instanceof AlreadyRunning)) {
    console.error(error instanceof Error ? error.message : error);
    process.exitCode = 1;
  }
}
// A child process that still finishes a film goes on without us.
process.exit();
