// Opens projects and exports them as a user does, for tests of the film that comes out.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { notice, type OpenEditor } from '../editor';

/** The files by their names, and what is laid on each track from the top, as in a project file. */
export interface FilmProject {
  files: Record<string, string>;
  tracks: { file: string; start: number; duration: number; [property: string]: unknown }[][];
}

let projects = 0;

export async function openProject({ page, answers, folder }: OpenEditor, film: FilmProject): Promise<void> {
  const typeOf = (file: string) => (/\.(png|jpg)$/.test(film.files[file]) ? 'image' : 'video');
  const tracks = film.tracks.map((clips) => ({
    type: 'video',
    clips: clips.map(({ file, ...clip }) => ({ type: typeOf(file), mediaId: file, ...clip })),
  }));
  const media = Object.entries(film.files).map(([id, path]) => ({ id, path, type: typeOf(id) }));
  // Opening saves the project before it under its own name.
  const path = join(folder, `project-${++projects}.ludra`);
  writeFileSync(path, JSON.stringify({ version: 1, project: { fps: 30, tracks }, media }));
  answers.open.push([path]);
  await page.click('[data-act="open"]');
  await notice(page, 'Project loaded');
}

/** Up to the click on Export. Answers the path of the film that will come. */
export async function startExport(
  { page, answers, folder }: OpenEditor,
  name: string,
  choices: Record<string, string>,
): Promise<string> {
  await page.click('#btnExport');
  answers.folder.push(folder);
  await page.click('#expDirPick');
  // Only a click waits until the folder dialog is gone: before that, what is typed gets lost.
  await page.click('#expName');
  await page.fill('#expName', name);
  for (const [id, value] of Object.entries(choices)) await page.selectOption(`#${id}`, value);
  await page.click('#btnExportStart');
  return join(folder, `${name}.mp4`);
}

/** Answers the path of the finished film. */
export async function exportFilm(
  editor: OpenEditor,
  name: string,
  choices: Record<string, string>,
): Promise<string> {
  const film = await startExport(editor, name, { expRes: '720', ...choices });
  await editor.page.click('dialog[open]:has-text("Open the folder") button:text("No")');
  await editor.page.click('#btnExportCancel');
  return film;
}

/** Lets the page encode in software what it would give to hardware: only codecs that begin so. */
export const pretendHardware = ({ page }: OpenEditor, hardware: string, hasDecoder = true) =>
  page.evaluate(
    ([hardware, hasDecoder]) => {
      const kept = globalThis as { encoder?: typeof VideoEncoder; decoder?: typeof VideoDecoder };
      const Encoder = (kept.encoder ??= VideoEncoder);
      const inSoftware = (config: VideoEncoderConfig): VideoEncoderConfig => ({
        ...config,
        hardwareAcceleration: 'prefer-software',
      });
      globalThis.VideoEncoder = class extends Encoder {
        static override isConfigSupported = async (config: VideoEncoderConfig) =>
          hardware && config.codec.startsWith(hardware)
            ? Encoder.isConfigSupported(inSoftware(config))
            : { supported: false };
        override configure(config: VideoEncoderConfig) {
          super.configure(inSoftware(config));
        }
      };
      globalThis.VideoDecoder = kept.decoder ??= VideoDecoder;
      if (!hasDecoder) Reflect.deleteProperty(globalThis, 'VideoDecoder');
    },
    [hardware, hasDecoder] as const,
  );
