// The search above the library.
import { byId } from '../base/window/elements';
import type { MediaItem } from '../model/types';

export const searchText = (): string => byId<HTMLInputElement>('mediaSearch').value.trim().toLowerCase();

export const isFound = ({ name }: MediaItem): boolean => name.toLowerCase().includes(searchText());
