// Finds the parts of a DVD title, which lies on its disc in pieces of 1 GB, and makes one film of them.
import { readdir } from 'node:fs/promises';
import { basename, dirname, join, resolve } from 'node:path';
import type { DvdConvertOptions, DvdTitle, MediaInfo } from '../../common/bridge';
import { DVD_EXT } from '../../common/media-endings';
import { squareWidth } from '../../common/shown-size';
import { deinterlaceFilter } from './deinterlace';
import { mfAudioArgs, mfEncoderArgs } from '../ffmpeg/encoders';
import { ffmpegStep, longJob, type Step } from '../ffmpeg/long-job';
import { bezpiecznaNazwaPliku } from '../files/file-name';
import { existingProject, recordingsDir } from '../projects/media-folder';
import { endingOf, fileSize } from '../files/paths';
import { probeMedia } from './probe';
import { fileExists } from '../files/read-files';
import { M } from '../texts';
import { shortHash, whileUnchanged, workFile } from '../files/work-file';

/** Part 0 is the title's menu. */
const TITLE_PART = /^VTS_(\d\d)_(\d)\.VOB$/i;
const QUALITY = 18;

export const dvdPlikOk = async (path: string): Promise<boolean> =>
  (await fileExists(path)) && DVD_EXT.includes(endingOf(path));

/** The title that the picked file belongs to; null when it is no film of a disc. */
export async function dvdTitle(path: string): Promise<DvdTitle | null> {
  if (!(await dvdPlikOk(path))) return null;
  const picked = resolve(path);
  const [folder, fileName] = [dirname(picked), basename(picked)];
  const names = await readdir(folder).catch(() => [fileName]);
  const { title, index, files } = dvdTitleFiles(fileName, names);
  const parts = await usable(files.map((name) => join(folder, name)));
  if (parts.length === 0) return null;
  const sizes = await Promise.all(parts.map(sizeOf));
  return {
    files: parts,
    title,
    index,
    name: title ? `${discName(folder)} — DVD ${index}` : fileName,
    bytes: sizes.reduce((sum, size) => sum + size, 0),
  };
}

async function usable(paths: string[]): Promise<string[]> {
  const fine = await Promise.all(paths.map(dvdPlikOk));
  return paths.filter((_, i) => fine[i]);
}

const sizeOf = (path: string) => fileSize(path).catch(() => 0);

/** The parts in play order; a file that is named otherwise is a title of its own. */
export function dvdTitleFiles(
  fileName: string,
  dirNames: string[],
): Pick<DvdTitle, 'title' | 'index' | 'files'> {
  const number = TITLE_PART.exec(fileName)?.[1];
  if (!number) return { title: null, index: 0, files: [fileName] };
  const parts = dirNames
    .filter((name) => {
      const part = TITLE_PART.exec(name);
      return part?.[1] === number && part[2] !== '0';
    })
    .sort((a, b) => (a.toUpperCase() < b.toUpperCase() ? -1 : 1));
  return { title: `VTS_${number}`, index: Number(number), files: parts.length ? parts : [fileName] };
}

/** Name of the folder that the disc was copied to; a disc in its drive has none. */
export function discName(folder: string): string {
  const disc = /^VIDEO_TS$/i.test(basename(folder)) ? dirname(folder) : folder;
  const name = basename(disc);
  return name === '' || /^[a-z]:\\?$/i.test(name) ? 'DVD' : name;
}

/** Answers the film's path. It stays: for many it is the only handy copy of the disc. */
export const dvdConvert = (options: DvdConvertOptions): Promise<string> =>
  longJob('conversion', options.files[0] ?? '', (step) => make(options, step));

async function make({ files, name, projectPath }: DvdConvertOptions, step: Step): Promise<string> {
  const parts = await usable(files);
  if (parts.length === 0) throw new Error(M('errDvdNoFiles'));
  const input = dvdInputArg(parts);
  // Without folders: the same disc in another drive is the same film.
  const keys = await Promise.all(
    parts.map(async (part) => `${basename(part).toUpperCase()}:${await sizeOf(part)}`),
  );
  const folder = await recordingsDir(await existingProject(projectPath));
  const hash = shortHash(`${keys.join('|')}:dvd2`, 8);
  return workFile(join(folder, `${bezpiecznaNazwaPliku(name)} [${hash}].mp4`), async (part) => {
    const info = await probeMedia(input);
    if (!info?.hasVideo) throw new Error(M('errDvdNoFilm'));
    const square = { ...info, width: dvdScaledWidth(info.width, info.sar) };
    const args = buildDvdArgs({
      files: parts,
      out: part,
      info,
      videoArgs: mfEncoderArgs(square, QUALITY),
      audioArgs: mfAudioArgs(),
    });
    await whileUnchanged(parts, () => ffmpegStep(step, args, info.duration));
  });
}

/** The even width of the picture in square pixels. */
export const dvdScaledWidth = (width: number, sar: string): number =>
  Math.max(2, Math.floor(squareWidth({ width, sar }) / 2) * 2);

const dvdVideoFilter = (info: MediaInfo): string =>
  [deinterlaceFilter(info.fieldOrder), 'scale=trunc(iw*sar/2)*2:ih:flags=lanczos', 'setsar=1']
    .filter(Boolean)
    .join(',');

/** Joins the parts byte by byte, which gives exactly the disc's stream. */
export function dvdInputArg(files: string[]): string {
  if (files.length === 1) return files[0];
  const wrong = files.find((path) => path.includes('|'));
  if (wrong) throw new Error(M('errDvdPath') + wrong);
  return `concat:${files.join('|')}`;
}

export function buildDvdArgs(o: {
  files: string[];
  out: string;
  info: MediaInfo;
  videoArgs: string[];
  audioArgs: string[];
}): string[] {
  return [
    ...'-y -fflags +genpts -i'.split(' '),
    dvdInputArg(o.files),
    // MP4 takes neither the subtitles of discs nor what else lies beside picture and sound.
    ...'-map 0:v:0 -map 0:a:0? -sn -dn -vf'.split(' '),
    dvdVideoFilter(o.info),
    ...o.videoArgs,
    ...o.audioArgs,
    '-movflags',
    '+faststart',
    o.out,
  ];
}
