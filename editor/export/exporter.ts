// Makes the film.
import { state } from './state';

export const Exporter = Object.assign(state, {});
