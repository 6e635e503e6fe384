// Remembers what was found out about a file, until the file changes.
import { whileAnswering } from '../../desktop/silent-drives';
import { sourceKey } from './work-file';

const ANSWERS_MAX = 200;

/**
 * `ask` runs once for each state of a file; failures are remembered too. Null for what is no file, and when its drive falls
 * silent.
 */
export function answersByFile<T>(ask: (path: string) => Promise<T>): (path: string) => Promise<T | null> {
  const answers = new Map<string, Promise<T>>();
  const askInTime = (path: string): Promise<T> =>
    whileAnswering(path, async () => {
      const answer = await ask(path);
      // A failure that came of the silence rejects here.
      if (!answer) await sourceKey(path);
      return answer;
    });
  return async (path) => {
    const key = await sourceKey(path).catch(() => null);
    if (key === null) return null;
    if (answers.size > ANSWERS_MAX) answers.clear();
    const answer = answers.get(key) ?? askInTime(path);
    answers.set(key, answer);
    return answer.catch(() => {
      answers.delete(key);
      return null;
    });
  };
}
