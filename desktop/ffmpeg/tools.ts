// Starts ffmpeg and ffprobe: the only place that does.
import { execFile, spawn, spawnSync, type ChildProcess, type SpawnOptions } from 'node:child_process';
import { encoderNames, translateEncoders } from './encoders';
import { toolPath, type Tool } from '../find-program';

const LIST = ['-hide_banner', '-encoders'];

let encoders: Set<string> | undefined;
let isAsked = false;

function availableEncoders(ffmpeg: string): Set<string> {
  if (!encoders) {
    const { stdout } = spawnSync(ffmpeg, LIST, { encoding: 'utf8', windowsHide: true });
    encoders = encoderNames(stdout ?? '');
  }
  return encoders;
}

/** Who needs an encoder later finds the list there: the host would stand still while it waited. */
function askAhead(): void {
  const ffmpeg = isAsked ? null : toolPath('ffmpeg');
  if (!ffmpeg) return;
  isAsked = true;
  execFile(ffmpeg, LIST, { windowsHide: true }, (error, list) => {
    if (!error) encoders ??= encoderNames(list);
  });
}

/**
 * The arguments name the encoders of Windows ("h264_mf", "aac_mf"); elsewhere the installed ones take their
 * place. A missing tool gives the process's "error" event, as with `spawn`.
 */
export function startTool(tool: Tool, args: string[], options: SpawnOptions = {}): ChildProcess {
  askAhead();
  const path = toolPath(tool);
  const translated =
    path && tool === 'ffmpeg' ? translateEncoders(args, () => availableEncoders(path)) : args;
  return spawn(path ?? tool, translated, { windowsHide: true, ...options });
}
