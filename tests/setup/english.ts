// Tests speak English unless they say otherwise; the program itself begins in Polish.
import { beforeEach } from 'vitest';
import { state } from '../../editor/i18n/state';

state.lang = 'en';

beforeEach(() => {
  state.lang = 'en';
});
