// What the rest of the program asks of the reading of films.
export { analyze, cancel } from './analyze';
export { crop } from './crop';
export { _fontAvailable, _renderDigit } from './font-digits';
export { coverage, srcRanges } from './ranges';
export { _cropNow, teach, testNow } from './shown-digits';
export { _templates, learnedDigits } from './templates';
