// Failures of the sequential decoder, and waiting that ends.
import { inTime } from '../../base/in-time';
import { LIMIT_MS } from './state';

/** `dekoder`: the decoder itself failed, and another kind of decoder may do better. */
export type SeqFailure = Error & { dekoder?: true };

export const closedFailure = (): SeqFailure => new Error('źródło zamknięte');

/** Fails with the message when the answer takes too long. */
export const answerInTime = <Answer>(answer: Promise<Answer>, message: string): Promise<Answer> =>
  inTime(answer, LIMIT_MS, () => new Error(message));
