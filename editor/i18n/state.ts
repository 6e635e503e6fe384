// What the dictionary remembers.
import type { Lang } from '../../common/bridge';

export const state = { lang: 'pl' as Lang };
