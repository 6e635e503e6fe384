// Starts ffmpeg and ffprobe: the only place that does.
import { spawn, spawnSync, type ChildProcess, type SpawnOptions } from 'node:child_process';
import { statSync } from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { translateEncoders } from './encoders';

export type Tool = 'ffmpeg' | 'ffprobe';

const OWN_FOLDER = { win32: 'win64', darwin: 'mac64' }[process.platform as string] ?? 'linux64';

const isFile = (path: string) => statSync(path, { throwIfNoEntry: false })?.isFile() ?? false;

/** The program's own folder; this file runs from desktop/ or, when built, from a folder further in. */
const programFolder = () =>
  ['..', '../..', '../../..']
    .map((up) => resolve(import.meta.dirname, up))
    .find((folder) => isFile(join(folder, 'package.json'))) ?? import.meta.dirname;

/** The tool's program file, or null when it is not installed. */
export function toolPath(tool: Tool): string | null {
  const file = process.platform === 'win32' ? `${tool}.exe` : tool;
  const installed = (process.env.PATH ?? '').split(delimiter).filter(Boolean);
  return (
    [join(programFolder(), 'ffmpeg-bin', OWN_FOLDER), ...installed]
      .map((folder) => join(folder, file))
      .find(isFile) ?? null
  );
}

let encoders: Set<string> | undefined;

function availableEncoders(ffmpeg: string): Set<string> {
  if (!encoders) {
    const { stdout } = spawnSync(ffmpeg, ['-hide_banner', '-encoders'], {
      encoding: 'utf8',
      windowsHide: true,
    });
    encoders = new Set(Array.from((stdout ?? '').matchAll(/^ [VAS][A-Z.]{5} (\S+)/gm), (line) => line[1]!));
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
