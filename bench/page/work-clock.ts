// How long the page has worked, for benches on a machine that others use too.
import type { Page } from 'playwright';

/** Seconds for which the page has had a processor, however busy the rest of the machine was. */
export async function workClock(page: Page): Promise<() => Promise<number>> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await tools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value;
  };
}
