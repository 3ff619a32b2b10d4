/*
 * Checks on one small project which media count as missing: those that code or scenes name in
 * quotes and the folder does not hold.
 */
import { expect, test } from 'vitest';
import { folderWith } from '../../../../test/helpers/folder';
import { missingMedia } from './missing-media';

test('a game knows which of its pictures and sounds stayed on another computer', () => {
  const root = folderWith({
    'main.gd':
      'var dragon := load("res://art/red dragon.png")\nvar roar := load("res://roar.ogg")\n',
    'main.tscn': '[ext_resource type="Texture2D" path="res://art/red dragon.png" id="1"]\n',
    'hero.gd':
      'const HERO := preload("res://art/hero.png")\nconst SCENE := preload("res://b.tscn")\n',
    'art/hero.png': '',
    'settings.gd':
      '# It\'s a picture, such as "res://art/cat.png"\nconst SKY := "#fff" # not "res://sky.png"\nconst FOX := ["#f80", "res://fox.png"]\n',
    'project.godot': 'config/icon="res://icon.svg"\n',
    'README.md': 'Put your picture into "res://dog.png".',
  });
  // `red dragon.png` is named in two files but listed once; `hero.png` is there, and names in
  // comments, README.md and project.godot do not count.
  expect(missingMedia(root).sort()).toEqual(['fox.png', 'red dragon.png', 'roar.ogg']);
});
