import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { FileSandbox, GodotRunner, godotUndo, putFile } from '../../src/main/engines';
import { writeGlb } from '../../src/server/kit/models/write-glb';
import { newFolder, writeFiles } from '../helpers/folder';
import { describeGodot, realGodot } from '../helpers/godot';
import { makePng } from '../helpers/png';

/** A triangle with a picture on it, which Godot takes out of the file when it imports it. */
const MODEL = writeGlb({
  materials: [
    {
      name: 'Paint',
      color: [1, 1, 1, 1],
      roughness: 1,
      picture: { type: 'image/png', bytes: makePng(1, 1, Buffer.from([255, 0, 0])) },
    },
  ],
  meshes: [
    {
      name: 'Flag',
      surfaces: [
        {
          material: 0,
          positions: [0, 0, 0, 1, 0, 0, 0, 1, 0],
          normals: [0, 0, 1, 0, 0, 1, 0, 0, 1],
          uvs: [0, 0, 1, 0, 0, 1],
          indices: [0, 1, 2],
        },
      ],
    },
  ],
});

describeGodot('a model with pictures', () => {
  test('is imported once, and goes with all that Godot made of it', async () => {
    const root = newFolder();
    writeFiles(root, {
      'project.godot': 'config_version=5\n',
      'models/flag_red.glb': MODEL,
    });
    const runner = new GodotRunner({ resolveExe: () => realGodot });
    await runner.checkProject(root);
    const models = () => readdirSync(`${root}/models`).sort();
    const before = models();
    expect(before).toContain('flag_red_0.png');

    const sandbox = new FileSandbox(root);
    const undo = godotUndo(sandbox);
    undo.begin('a flag');
    const flag = sandbox.resolve('models/flag.glb');
    sandbox.beforeChange?.(flag);
    putFile(flag, MODEL);
    undo.commit();
    await runner.checkProject(root);
    expect(models()).toContain('flag_0.png');
    expect(await runner.importChanges(root)).toBe(null);

    expect(undo.undoLast()).toMatchObject({ ok: true, removed: 1 });
    expect(models()).toEqual(before);
  });
});
