// Computes what a plugin widget shows. It draws nothing and remembers nothing: preview and film are the same.
import { build } from './build';
import { markers, sounds } from './moments';

export const PWEngine = { build, sounds, markers };
