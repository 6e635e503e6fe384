// Loaded before every script: says in one line that Node.js doesn't fit, in words that old ones still understand.

// A drive that doesn't answer holds one of the threads that read files for each of its folders. There would be four, and
// nothing could be saved any more; but each makes the start of every other program, like ffprobe, a little slower.
// Node.js starts them before the program's first line.
process.env.UV_THREADPOOL_SIZE = process.env.UV_THREADPOOL_SIZE || '64';

const [ownMajor, ownMinor] = process.versions.node.split('.').map(Number);
const ranges = require('../package.json')
  .engines.node.split(' || ')
  .map(function (range) {
    const [major, minor] = range.replace(/^\D+/, '').split('.').map(Number);
    // "^20.19.0" is for version 20 only, ">=22.12.0" for all that follow too.
    const isOpen = range[0] === '>';
    return {
      name: major + '.' + minor + (isOpen ? ' or newer' : ' to ' + major + '.x'),
      fits: ownMajor === major ? ownMinor >= minor : isOpen && ownMajor > major,
    };
  });
if (!ranges.some((range) => range.fits)) {
  const wanted = ranges.map((range) => range.name).join(', or ');
  console.error(
    'Tavelo needs Node.js ' + wanted + '; this is ' + process.versions.node + '. https://nodejs.org has it.',
  );
  process.exit(1);
}
