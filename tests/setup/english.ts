// Tests speak English unless they say otherwise; the program itself begins in Polish. A missing text fails them.
import { beforeEach } from 'vitest';
import { state } from '../../editor/i18n/state';

state.lang = 'en';
state.missing = (key) => {
  throw new Error(`There is no text "${key}"`);
};

beforeEach(() => {
  state.lang = 'en';
});
