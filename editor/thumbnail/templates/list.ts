// All templates, in the order of their list.
import { bold } from './bold';
import { classic } from './classic/classic';
import { life } from './life';
import { moto } from './moto';
import type { ThumbTemplate } from './types';
import { vlog } from './vlog';
import { wow } from './wow';

export const TEMPLATES: readonly ThumbTemplate[] = [...wow, ...moto, ...life, ...vlog, ...bold, ...classic];

export const templateById = (id: string | null): ThumbTemplate | null =>
  TEMPLATES.find((template) => template.id === id) ?? null;
