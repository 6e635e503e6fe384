// Waiting that ends.

/** Rejects when the answer takes longer than `ms`; the work itself goes on. */
export function inTime<Answer>(answer: Promise<Answer>, ms: number, failure: () => Error): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(failure()), ms);
  });
  return Promise.race([answer, tooLate]).finally(() => clearTimeout(timer));
}
