// `node test/studio/look.mjs install.luau play.luau pictures` runs Luau, or the recipe of a name, in a new
// Baseplate, plays it beside the second script (`-` for none), and has Godot draw what that one looked at with
// `studio.look()`, or else the built place. For looking at recipes and props as a child would.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { loadModules, root } from './load-modules.mjs';

const { openDisplay, drawViews, openPlace, installCode, createLibrary, localSource } =
  await loadModules(`
    export { installCode } from './src/main/content/recipes/install';
    export { createLibrary, localSource } from './src/main/content/recipes/library';
    export { openDisplay } from './test/helpers/display';
    export { drawViews } from './test/studio/draw';
    export { openPlace } from './test/studio/place';`);

const [install, play = '-', folder = 'pictures'] = process.argv.slice(2);
const place = await openPlace(join(import.meta.dirname, 'luau'));
const tell = ({ views, ...answer }) => console.log(JSON.stringify(answer, null, 2));
const recipes = createLibrary([localSource(join(root, 'src', 'main', 'content', 'recipes'))]);
const recipe = install.endsWith('.luau') ? undefined : recipes.find('roblox', install);
tell(await place.run(recipe ? installCode(recipe, {}) : readFileSync(install, 'utf8')));
let views = [];
if (play !== '-') {
  const played = await place.play(readFileSync(play, 'utf8'));
  tell(played);
  views = played.views;
}
if (views.length === 0) views = [await place.view()];
const display = await openDisplay();
try {
  const drawings = views.map((view, i) => ({ view, file: join(folder, `${i + 1}.png`) }));
  await drawViews(drawings, display.env, root);
  for (const { file } of drawings) console.log(file);
} finally {
  display.close();
}
