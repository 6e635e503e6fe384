// Frames around the picture, and hand-drawn markers that point something out.
import { byId, defaults, isFrame, LIST, name, startScale } from './list';
import { _mini, _miniSpec } from './mini';

export const Frames = { LIST, byId, name, isFrame, defaults, startScale, _miniSpec, _mini };
