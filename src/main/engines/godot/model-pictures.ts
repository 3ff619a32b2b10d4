import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, parse } from 'node:path';

const MODEL = /\.(?:glb|gltf|fbx|blend)$/i;
/** Godot notes here what it made the picture from. */
const FROM_MODEL = /^generator_parameters=/m;

/** Whether Godot took this picture out of a model that it imported. */
export function isFromModel(picture: string): boolean {
  try {
    return FROM_MODEL.test(readFileSync(`${picture}.import`, 'utf8'));
  } catch {
    return false;
  }
}

/** The pictures that Godot took out of a model and put beside it, under its name and their own. */
export function picturesOf(model: string): string[] {
  const { dir, name, base } = parse(model);
  if (!MODEL.test(base)) return [];
  const names = namesIn(dirname(model));
  // `car_red.glb` has pictures that begin like those of `car.glb`.
  const others = names
    .filter((other) => MODEL.test(other) && other.startsWith(`${name}_`))
    .map((other) => `${parse(other).name}_`);
  return names
    .filter(
      (each) => each.startsWith(`${name}_`) && !others.some((other) => each.startsWith(other)),
    )
    .map((each) => join(dir, each))
    .filter(isFromModel);
}

function namesIn(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch {
    return [];
  }
}
