// Failures of the sequential decoder, and waiting that ends.
import { LIMIT_MS } from './state';

/** `dekoder`: the decoder itself failed, and another kind of decoder may do better. */
export type SeqFailure = Error & { dekoder?: true };

export const closedFailure = (): SeqFailure => new Error('źródło zamknięte');

/** Fails with the message when the answer takes too long. */
export async function inTime<Answer>(answer: Promise<Answer>, message: string): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Error(message)), LIMIT_MS);
  });
  return Promise.race([answer, tooLate]).finally(() => clearTimeout(timer));
}
