// The thumbnail creator: makes the picture that stands for the film on video sites.
import { pasteImageBlob } from './document/pictures';
import { state } from './state';
import { handleKey } from './window/keys';
import { init } from './window/window';

export const Thumb = Object.assign(state, { init, handleKey, pasteImageBlob });
