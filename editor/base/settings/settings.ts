// The user's settings: texts under "zx-" keys, used like `localStorage`.
export { settings } from '../../../desktop/page/store';
