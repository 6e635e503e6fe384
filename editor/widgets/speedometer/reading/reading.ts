// What the rest of the speedometer asks of the reading of films.
export { analyze, cancel } from './analyze';
export { coverage } from './ranges';
export { _cropNow, teach, testNow } from './shown-digits';
export { _templates, learnedDigits } from './templates';
