// All templates, in the order of their list.
import { category } from './category';
import { classic } from './classic';
import type { ThumbTemplate } from './types';
import { wow } from './wow';

export const TEMPLATES: readonly ThumbTemplate[] = [...wow, ...category, ...classic];

export const templateById = (id: string | null): ThumbTemplate | null =>
  TEMPLATES.find((template) => template.id === id) ?? null;
