// What a template is: it turns a title and three colours into elements.
import type { TextKey } from '../../i18n/i18n';
import type { Colours, ThumbElement } from '../document/types';

export type Compose = (title: string, colours: Colours) => ThumbElement[];

export interface ThumbTemplate {
  id: string;
  section: Section;
  nameKey: TextKey;
  ico: string;
  /** Of the background. */
  filter: string;
  vignette: number;
  colors: Colours;
  /** For the wide picture and for the upright one. */
  build: Compose;
  buildV: Compose;
}

export type Section = 'wow' | 'moto' | 'life' | 'vlog' | 'bold' | 'classic';
