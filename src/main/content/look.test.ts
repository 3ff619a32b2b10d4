import { expect, test } from 'vitest';
import { refreshAvatar } from './look';
import { LEGACY_BASEPLATE_PLAYER_TSCN } from './starters/starters';

test('the new looks find all their places in the plain player, and change nothing else', () => {
  const dressed = refreshAvatar(LEGACY_BASEPLATE_PLAYER_TSCN);
  const kept = new Set(dressed.split('\n'));
  const replaced = LEGACY_BASEPLATE_PLAYER_TSCN.split('\n').filter((line) => !kept.has(line));
  expect(replaced).toEqual([
    '[gd_scene load_steps=12 format=3]',
    'albedo_color = Color(1, 0.84, 0.25, 1)',
    'albedo_color = Color(0.15, 0.45, 0.95, 1)',
    'albedo_color = Color(0.25, 0.65, 0.3, 1)',
    'size = Vector3(0.84, 0.8, 0.42)',
    '[sub_resource type="BoxMesh" id="BoxMesh_head"]',
    'size = Vector3(0.5, 0.46, 0.5)',
    expect.stringMatching(/, -0\.11, 0\.05, -0\.255\)$/),
    expect.stringMatching(/, 0\.11, 0\.05, -0\.255\)$/),
  ]);
  expect(dressed).toContain('load_steps=21');
  expect(dressed.match(/^\[node /gm)).toHaveLength(28);
});
