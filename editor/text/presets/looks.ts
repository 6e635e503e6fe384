// How the ready-made looks are written down: in lines of fields that belong together.
import type { TextPreset } from '../types';

export type LookLines = Partial<TextPreset>[];

/** By the presets' ids. */
export type Looks = Record<string, LookLines>;

export const joined = <T>(lines: Partial<T>[]): T => Object.assign({}, ...lines);
