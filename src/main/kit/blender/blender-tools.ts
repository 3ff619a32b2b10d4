/*
 * Declares the two tools that take a model from description to game. They meet in the build's
 * state: rendering stores the model's bytes under a model_id, and importing looks that id up and
 * puts the bytes into the Godot project. A model must therefore be rendered before it can be
 * imported.
 */
import { putBinary } from '../catalog/asset-files';
import { onlyArgument } from '../catalog/fetch-asset';
import { input, type KitTool } from '../kit-build';
import { KitError } from '../kit-error';
import { DESCRIPTION_SCHEMA } from '../model/description';
import { renderModel } from './render-model';

export const RENDER_TOOL: KitTool = {
  descriptor: {
    name: 'render_kit_model',
    description:
      'Run local Blender to build a model designed using a bounded scene description: smooth shapes, custom meshes and tubes. Uses fetched KIT textures and optional normal/roughness maps. Blender coordinates are Z-up, Y depth. Produces packed .blend, textured .glb and PNG. No Python or shell commands. This is procedural modelling, not a pretrained character-generation service.',
    inputSchema: DESCRIPTION_SCHEMA,
  },
  needs: ['blender'],
  status: 'Building the model in Blender with KIT textures…',
  call: renderModel,
};

export const IMPORT_TOOL: KitTool = {
  descriptor: {
    name: 'import_kit_model',
    description:
      'Import the .glb produced by render_kit_model in THIS build into the current Godot project. Returns res:// path; instance this PackedScene in the game with an ext_resource or load(). Not supported for Roblox project import yet.',
    inputSchema: input({ model_id: { type: 'string' } }, ['model_id']),
  },
  needs: ['blender', 'project'],
  status: 'Importing the Blender model into your game…',
  call(args, { state, sandbox }) {
    // An argument that is no string becomes one here, matches no id and ends in the error below.
    const model = state.models.get(String(onlyArgument(args, 'model_id')));
    if (!model) throw new KitError('Use a model_id generated in this build.');
    const { model_id, sha256 } = model.result;
    // The bytes come from memory and not from the model's folder, so they are the ones that were
    // hashed. The hash as name gives the same model the same file name each time.
    const path = putBinary(sandbox, `${sha256}.glb`, model.bytes);
    if (!path) throw new KitError('No Godot project is selected.');
    state.workflow.proof.imported.push(path);
    return {
      model_id,
      project_path: path,
      sha256,
      usage:
        'Instance as a PackedScene in your .tscn or load().instantiate(); do not replace this binary file with text.',
    };
  },
};
