// Loaded before every script: says in one line that Node.js is too old, in words that old ones still understand.
const wanted = require('../package.json').engines.node.replace('>=', '');
const [major, minor] = wanted.split('.').map(Number);
const [ownMajor, ownMinor] = process.versions.node.split('.').map(Number);
if (ownMajor < major || (ownMajor === major && ownMinor < minor)) {
  console.error('Tavelo needs Node.js ' + wanted + ' or newer; this is ' + process.versions.node + '.');
  process.exit(1);
}
