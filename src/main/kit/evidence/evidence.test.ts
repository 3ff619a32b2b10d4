/*
 * Checks what `intent` reads from a prompt, and how the gate from `proofFor` holds back tools and
 * the end of a Build until its proof is filled. The gate's tests play the rest of the Build
 * themselves: they write to `gate.proof`, add replies to the history that the gate was given, and
 * ask it again after each step. The steps therefore build on each other and cannot be reordered.
 */
import { expect, test } from 'vitest';
import { intent } from '../../../common/kit-intent';
import { proofFor } from './evidence-gate';

const nothing = { required: false, blender: false };
const catalog = { required: true, blender: false };
const both = { required: true, blender: true };
const shows = { ...nothing, presentation_only: true };

// A row holds the prompt, the intent expected where something of the kit is there already and, if
// it differs, the one expected where nothing is. Making the Blender house bigger and adding a KIT
// chair needs only the catalog in the first case, but both in the second, as the house has to be
// made too.
test.each([
  ['Make a treasure chest with KIT textures', catalog],
  ['Use Blender to make a dragon', both],
  ['Refine the existing Blender model', both],
  ['Build a house with the kit', catalog],
  ['Add a kit model of a chair', catalog],
  ['Add a health kit from the KIT library', catalog],
  ['Remove the chair and add a KIT table', catalog],
  ['put the teddy bear from KIT on the bed', catalog],
  ['Give my castle walls from KIT', catalog],
  ['build me the Blender dragon', both],
  ['I want the KIT castle', catalog],
  ['make the KIT chair again', catalog],
  ['make the Blender house bigger and add a KIT chair', catalog, both],
  ['put a chair and a KIT table in my room', catalog],
  ['replace the tree with the KIT palm tree', catalog],
  ['Make a chest, don’t use Blender', nothing],
  ['make a chest dont use blender', nothing],
  ['No new KIT assets please', nothing],
  ['I don’t want KIT models', nothing],
  ['Blender is not needed for this', nothing],
  ['Keep the existing Blender model and add a door', nothing],
  ['Add kits and blenders to the kitchen', nothing],
  ['Add a first aid kit, a med-kit and a drum kit', nothing],
  ['Add a hedgehog called Kit, a survival kit and a noisy blender', nothing],
  ['Fix this: res://assets/kit/a.png is missing', nothing],
  // Where there is nothing of the kit, these can only mean something new.
  ['make the Blender mushroom house bigger', nothing, both],
  ['the teddy from KIT is too big', nothing, catalog],
  ['Put a hat on my Blender dragon', nothing, both],
  ['remove the red dragon from KIT', nothing, catalog],
  ['give the KIT dog a name', nothing, catalog],
  ['I want the KIT dog to follow me', nothing, catalog],
  ['add a tree and make the KIT house red', nothing, catalog],
  ['add music when the KIT dog barks', nothing, catalog],
  ['get rid of the KIT chair', nothing, catalog],
  ['Move the cameras so the preview shows it; keep the GLB model untouched', shows],
  ['Move the cameras; keep the GLB model\nuntouched and rebuild the model', nothing],
])('%s', (prompt, expected, withoutKit = expected) => {
  // The second argument says that the kit's work is already there. Rows with two entries expect
  // the same answer either way, through the default of `withoutKit`.
  expect(intent(prompt, true)).toEqual(expected);
  expect(intent(prompt)).toEqual(withoutKit);
});

test('an AI that ignores a refusal ends the Build, but not by two calls in one reply', () => {
  const history: { role: string }[] = [{ role: 'user' }, { role: 'assistant' }];
  const gate = proofFor(catalog, history);
  const refused = () => {
    expect(gate.before('write_file')).toContain('search with find_kit_asset');
    return gate.repeatBlocked();
  };
  // A tool that only reads is not guarded, so it passes and adds nothing to the count.
  expect(gate.before('read_file')).toBeNull();
  // Both calls fall in the same assistant message, so the count stays at 1, below the 2 that
  // blocks.
  expect([refused(), refused()]).toEqual([false, false]);
  // Still refused, as no asset was fetched, but the proof has changed. That sets the count back to
  // 1; without it, the new reply would bring it to 2 and block at once.
  gate.proof.searched = true;
  history.push({ role: 'assistant' });
  expect(refused()).toBe(false);
  // Another reply with the same proof is a true repeat: the count goes from 1 to 2.
  history.push({ role: 'assistant' });
  expect(refused()).toBe(true);
});

test('a wish for Blender needs its model, in the game and in a scene', () => {
  const gate = proofFor(both);
  const { proof } = gate;
  proof.searched = true;
  proof.assets.push({ id: 'scales', sha256: 'a', source: null });
  // A picture satisfies the catalog half of the request, but does not count as an imported model,
  // which must end in .glb.
  proof.imported.push('res://assets/kit/a.png');
  expect(gate.before('edit_file')).toContain('actual Blender output');
  expect(gate.completion()).toContain('Blender did not produce');
  // A model that is rendered but not yet imported still holds the tools back, since a project is
  // open by default.
  proof.models.push({ id: 'm', sha256: 'b', blend: '', geometry: {}, quality_status: '' });
  expect(gate.before('edit_file')).toContain('actual Blender output');
  proof.imported.push('res://assets/kit/b.glb');
  expect(gate.before('edit_file')).toBeNull();
  // A link to some file of the kit is not enough for a Blender request; one to a model is needed.
  proof.linked = true;
  expect(gate.completion()).toContain('has not been imported and referenced');
  proof.linkedModels = true;
  expect(gate.completion()).toBeNull();
});

test('without a project a search and a fetch are enough', () => {
  const gate = proofFor(catalog, [], false);
  gate.proof.searched = true;
  // Searching alone does not count until something has been fetched.
  expect(gate.completion()).toContain('no real catalog asset');
  gate.proof.assets.push({ id: 'chair', sha256: 'a', source: null });
  // With no project open, the gate asks neither for an import nor for a link.
  expect(gate.completion()).toBeNull();
});
