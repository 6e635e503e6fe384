// The shell of the editor window: it knows every other module, so none of them may import it.
import { init } from './start';
import { state } from './state';

export const App = Object.assign(state, { init });
