import { expect, test } from 'vitest';
import { intent } from '../../../common/kit-intent';
import { proofFor } from './evidence-gate';

const nothing = { required: false, blender: false };
const catalog = { required: true, blender: false };
const both = { required: true, blender: true };

test.each([
  ['Make a treasure chest with KIT textures', catalog],
  ['Use Blender to make a dragon', both],
  ['Refine the existing Blender model', both],
  ['Make a chest, don’t use Blender', nothing],
  ['No new KIT assets please', nothing],
  ['Blender is not needed for this', nothing],
  ['Keep the existing Blender model and add a door', nothing],
  ['Add kits and blenders to the kitchen', nothing],
  ['Add a first aid kit, a med-kit and a drum kit', nothing],
  ['Add a cat called Kit, a survival kit and a blender for smoothies', nothing],
  ['Build a house with the kit', catalog],
  ['Add a kit model of a chair', catalog],
  ['make a dragon with blender', both],
  ['Remove the old KIT chair', nothing],
  ['Remove the chair and add a KIT table', catalog],
  ['Fix this: res://assets/kit/a.png is missing', nothing],
  ['Add a health kit from the KIT library', catalog],
  ['make the Blender mushroom house bigger', nothing],
  ['make the mushroom house from the KIT glow at night', nothing],
  ['The KIT chair is too small, paint it red', nothing],
  ['Put a hat on my Blender dragon and modify the KIT table', nothing],
  ['I want the KIT dog to follow me, and all KIT cats too', nothing],
  ['Let the rocket made with Blender fly', nothing],
  ['make KIT tree bigger', nothing],
  ['The dog from KIT floats, and my player’s KIT hat is too small', nothing],
  ['KIT dog is too slow, rotate KIT car', nothing],
  ['Blender dragon doesn’t fly', nothing],
  ['I don’t want KIT models', nothing],
  ['make KIT coins that give points', catalog],
  ['change the trees to KIT trees', catalog],
  ['turn my car into a KIT truck that is red', catalog],
  ['make the KIT castle and a moat', catalog],
  ['make the mushroom house from the KIT', catalog],
  ['I want the KIT dog in my game', catalog],
  ['make the chest with KIT textures', catalog],
  ['replace the tree with the KIT palm tree', catalog],
  ['make the Blender house bigger and add a KIT chair', catalog],
  ['give the cat a KIT hat', catalog],
  ['make the dragon with Blender', both],
  ['refine the Blender dragon', both],
  ['Move the cameras so the preview shows it; keep the GLB model untouched', 'shows'],
  ['Move the cameras; keep the GLB model\nuntouched and rebuild the model', nothing],
])('%s', (prompt, expected) => {
  expect(intent(prompt)).toEqual(
    expected === 'shows' ? { ...nothing, presentation_only: true } : expected,
  );
});

test('an AI that ignores a refusal ends the Build, but not by two calls in one reply', () => {
  const history: { role: string }[] = [{ role: 'user' }, { role: 'assistant' }];
  const gate = proofFor('Use the KIT', history);
  const refused = () => {
    expect(gate.before('write_file')).toContain('search with find_kit_asset');
    return gate.repeatBlocked();
  };
  expect(gate.before('read_file')).toBeNull();
  expect([refused(), refused()]).toEqual([false, false]);
  gate.proof.searched = true;
  history.push({ role: 'assistant' });
  expect(refused()).toBe(false);
  history.push({ role: 'assistant' });
  expect(refused()).toBe(true);
});

test('a wish for Blender needs its model, in the game and in a scene', () => {
  const gate = proofFor('Make a dragon with Blender');
  const { proof } = gate;
  proof.searched = true;
  proof.assets.push({ id: 'scales', sha256: 'a', source: null });
  proof.imported.push('res://assets/kit/a.png');
  expect(gate.before('edit_file')).toContain('actual Blender output');
  expect(gate.completion()).toContain('Blender did not produce');
  proof.models.push({ id: 'm', sha256: 'b', blend: '', geometry: {}, quality_status: '' });
  expect(gate.before('edit_file')).toContain('actual Blender output');
  proof.imported.push('res://assets/kit/b.glb');
  expect(gate.before('edit_file')).toBeNull();
  proof.linked = true;
  expect(gate.completion()).toContain('has not been imported and referenced');
  proof.linkedModels = true;
  expect(gate.completion()).toBeNull();
});

test('without a project a search and a fetch are enough', () => {
  const gate = proofFor('Which KIT chair is the best?', [], false);
  gate.proof.searched = true;
  expect(gate.completion()).toContain('no real catalog asset');
  gate.proof.assets.push({ id: 'chair', sha256: 'a', source: null });
  expect(gate.completion()).toBeNull();
});
