// What only publishing, games from Roblox and 3D models need. `npm start` runs this beside the open window,
// in a process of its own, since compiling and packing would keep the local server from answering. With the
// word `server` behind it, also what that server hands out.

import { setUpFurniture } from './furniture.mjs';
import { setUpBlender, setUpQuarnel } from './programs.mjs';
import { setUpWebEngine } from './web-engine.mjs';

if (process.env.BVL_GODOT) await setUpQuarnel();
if (process.argv[2] === 'server') {
  await setUpWebEngine();
  await setUpFurniture();
}
setUpBlender();
