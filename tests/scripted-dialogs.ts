// File dialogs that answer by themselves, for tests of the whole program.
import type { FileDialogs } from '../desktop/types';

/** What the user picks in the next dialogs, in order; an empty list or null is a cancelled dialog. */
export type DialogAnswers = { [K in keyof FileDialogs]: Awaited<ReturnType<FileDialogs[K]>>[] };

async function next<T>(kind: string, answers: T[], title: string): Promise<T> {
  if (answers.length === 0) throw new Error(`No answer for the ${kind} dialog "${title}"`);
  return answers.shift()!;
}

export function scriptedDialogs(answers: DialogAnswers): FileDialogs {
  return {
    open: ({ title }) => next('open', answers.open, title),
    save: ({ title }) => next('save', answers.save, title),
    folder: ({ title }) => next('folder', answers.folder, title),
  };
}
