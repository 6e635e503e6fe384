// Waiting that ends.

/** Rejects when the answer takes longer than `ms`; the work itself goes on. */
export function inTime<Answer>(answer: Promise<Answer>, ms: number, failure: () => Error): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(failure()), ms);
  });
  return Promise.race([answer, tooLate]).finally(() => clearTimeout(timer));
}

const POLL_MS = 100;

/** Rejects as soon as `failure` has a reason; the work itself goes on. */
export function unless<Answer>(failure: () => Error | false, answer: Promise<Answer>): Promise<Answer> {
  let poll: ReturnType<typeof setInterval>;
  const failed = new Promise<never>((_, fail) => {
    const look = () => {
      const reason = failure();
      if (reason) fail(reason);
    };
    look();
    poll = setInterval(look, POLL_MS);
  });
  return Promise.race([failed, answer]).finally(() => clearInterval(poll));
}
