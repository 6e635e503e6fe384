// `npm run looks`: draws contact sheets of all looks, or of one kind, or only of the named looks of that kind.
import { draw } from './draw.mjs';

const WIDTH = 200;
const LARGE_WIDTH = 400;

const [kind, ...looks] = process.argv.slice(2);
const width = looks.length > 0 ? LARGE_WIDTH : WIDTH;
for (const file of await draw('sheets', 'build/looks', kind, looks, width)) console.log(file);
