// Runs a small program of the system to its end, never through a shell.
import { spawn } from 'node:child_process';
import { homedir } from 'node:os';

export interface Command {
  program: string;
  args: string[];
  env?: Record<string, string>;
  input?: string;
}

/** What it printed and its exit code. Rejects only when it can't be started, with the code "ENOENT" when missing. */
export function run({
  program,
  args,
  env,
  input,
}: Command): Promise<{ code: number | null; output: string }> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, {
      cwd: homedir(),
      env: { ...process.env, ...env },
      stdio: ['pipe', 'pipe', 'ignore'],
      windowsHide: true,
    });
    let output = '';
    child.stdout.setEncoding('utf8').on('data', (text: string) => (output += text));
    child.stdin.on('error', () => {});
    child.stdin.end(input);
    child.on('error', reject);
    child.on('close', (code) => resolve({ code, output }));
  });
}
