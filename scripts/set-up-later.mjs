// What only publishing, games from Roblox and 3D models need. `npm start` runs this beside the open window,
// in a process of its own, since compiling and packing would keep the local server from answering.
import { setUpBlender, setUpQuarnel } from './set-up.mjs';
import { setUpFurniture } from './setup-furniture.mjs';
import { setUpWebEngine } from './setup-web-engine.mjs';

if (process.env.BVL_GODOT) setUpQuarnel();
if (!process.env.BVL_SERVER_URL) {
  await setUpWebEngine();
  await setUpFurniture();
}
setUpBlender();
