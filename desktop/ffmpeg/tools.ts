// Starts ffmpeg and ffprobe: the only place that does.
import { spawn, spawnSync, type ChildProcess, type SpawnOptions } from 'node:child_process';
import { encoderNames, translateEncoders } from './encoders';
import { toolPath, type Tool } from '../find-program';

let encoders: Set<string> | undefined;

function availableEncoders(ffmpeg: string): Set<string> {
  if (!encoders) {
    const { stdout } = spawnSync(ffmpeg, ['-hide_banner', '-encoders'], {
      encoding: 'utf8',
      windowsHide: true,
    });
    encoders = encoderNames(stdout ?? '');
  }
  return encoders;
}

/**
 * The arguments name the encoders of Windows ("h264_mf", "aac_mf"); elsewhere the installed ones take their
 * place. A missing tool gives the process's "error" event, as with `spawn`.
 */
export function startTool(tool: Tool, args: string[], options: SpawnOptions = {}): ChildProcess {
  const path = toolPath(tool);
  const translated =
    path && tool === 'ffmpeg' ? translateEncoders(args, () => availableEncoders(path)) : args;
  return spawn(path ?? tool, translated, { windowsHide: true, ...options });
}
