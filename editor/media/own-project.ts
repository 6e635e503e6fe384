// Ends what is being made for a project when another one takes its place.
import { zx } from '../base/bridge';
import { S } from '../model/s';

export function init(): void {
  let { project } = S;
  S.on('project', () => {
    // An undo raises the event too.
    if (S.project === project) return;
    ({ project } = S);
    // Refreshed footage is a film of its own, and stays.
    for (const job of ['conversion', 'clip'] as const) zx.jobCancel(job).catch(() => {});
  });
}
