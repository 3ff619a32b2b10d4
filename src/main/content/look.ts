import { resourceText } from './project-files';

const BLOCK_EYES = '0.05, -0.255)';
const ROUND_EYES = '0.035, -0.295)';

const BLOCK_HEAD = `[sub_resource type="BoxMesh" id="BoxMesh_head"]
size = Vector3(0.5, 0.46, 0.5)`;
const ROUND_HEAD = `[sub_resource type="CylinderMesh" id="BoxMesh_head"]
top_radius = 0.31
bottom_radius = 0.31
height = 0.55
radial_segments = 24
rings = 1`;

/**
 * Gives the plain block player its looks: default colours, a round head, hair, a smile, a badge,
 * sleeves and sneakers. Its body, limbs, camera and controls stay as they are.
 */
export function refreshAvatar(scene: string): string {
  const dressed = scene
    .replace('Color(1, 0.84, 0.25, 1)', 'Color(0.96, 0.71, 0.49, 1)')
    .replace('Color(0.15, 0.45, 0.95, 1)', 'Color(0.025, 0.49, 0.62, 1)')
    .replace('Color(0.25, 0.65, 0.3, 1)', 'Color(0.055, 0.095, 0.18, 1)')
    .replace('Vector3(0.84, 0.8, 0.42)', 'Vector3(0.88, 0.82, 0.46)')
    .replace(BLOCK_HEAD, ROUND_HEAD)
    .replaceAll(BLOCK_EYES, ROUND_EYES)
    .replace('[node name="Player"', (node) => resourceText('player', 'look_resources.txt') + node)
    .replace('[node name="CameraPivot"', (node) => resourceText('player', 'look_nodes.txt') + node);
  const resources = dressed.match(/^\[(?:sub|ext)_resource /gm) ?? [];
  return dressed.replace(/load_steps=\d+/, `load_steps=${resources.length + 1}`);
}
