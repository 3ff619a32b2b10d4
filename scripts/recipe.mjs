// `node scripts/recipe.mjs coin vehicle door+pet`: plays Godot recipes alone or together, prints what goes
// wrong, and puts pictures of them into .cache/recipes, with the whole script of each. A recipe with a play in
// test/recipes/plays performs it.
import { ROOT } from './install.mjs';
import { withTestModule } from './test-module.mjs';

await withTestModule(['recipes', 'picture.ts'], async ({ takePictures }) => {
  for (const [job, errors] of await takePictures(ROOT, process.argv.slice(2))) {
    console.log(`${job}: ${errors || 'no errors'}`);
  }
  console.log('The pictures and the whole scripts lie in .cache/recipes.');
});
