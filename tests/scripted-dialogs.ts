// File dialogs that answer by themselves, for tests of the whole program.
import type { FileDialogs } from '../desktop/types';

type Answers = { [K in keyof FileDialogs]?: Awaited<ReturnType<FileDialogs[K]>>[] };

async function next<T>(kind: string, list: T[] | undefined, title: string): Promise<T> {
  if (!list?.length) throw new Error(`No answer for the ${kind} dialog "${title}"`);
  return list.shift()!;
}

/** Each dialog gives its answers in their order; one that no answer is left for fails. */
export function scriptedDialogs(answers: Answers): FileDialogs {
  return {
    open: ({ title }) => next('open', answers.open, title),
    save: ({ title }) => next('save', answers.save, title),
    folder: ({ title }) => next('folder', answers.folder, title),
  };
}
