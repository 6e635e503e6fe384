// `npm run sounds`: writes the built-in sound effects, or only the named ones, as files to hear and a sheet to see.
import { draw } from './draw.mjs';

for (const file of await draw('sounds', 'build/sounds', process.argv.slice(2))) console.log(file);
