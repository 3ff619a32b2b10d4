import { expect, test } from 'vitest';
import { measureWork } from '../../../../test/helpers/processes';
import { defaultLibrary } from '../../content';
import { blank, record } from '../game-memory';
import { godotDigest, is3D, robloxDigest, scriptLine } from '.';

const HUD = `extends CanvasLayer
class_name PlayerHud

signal coin_added(amount)
func _ready():
\tfunc inner():
func _process(delta):
func add_coin():
`;

test('tells the AI which Godot game is open', () => {
  let memory = blank('k', 'Chef', 'godot');
  memory = record(memory, { prompt: 'a kitchen', reply: 'Made it.', memoryLine: 'A cooking game' });
  memory = record(memory, { kind: 'chat', prompt: 'any ideas?', reply: 'Yes.' });
  memory = record(memory, { kind: 'fix', prompt: 'the door', facts: { recipes: ['pet', 'shop'] } });
  const text = godotDigest({
    files: {
      'project.godot':
        'config/name="Chef \n Time"\n[brimvale]\navatar_kit = "custom"\nlocked_files="chef.gd,chef.tscn"',
      'hud.gd': HUD,
      'chef.gd': 'extends CharacterBody3D',
      'chef.tscn': '',
      'hud.gd.uid': '',
      '.bvl/memory.json': '',
      'bvl_locked/chef.gd.txt': '',
      'bvl_locked/chef.tscn.txt': '',
    },
    memory,
  });
  expect(text).toBe(
    [
      '[Open game: "Chef Time" (Godot 4, 3D). The user is CONTINUING this game. Every idea and every "Build prompt:" must be a change to THIS game (for example "In Chef Time, add … to the existing …"), never a new game and never a rewrite.]',
      'What it is: A cooking game',
      'Player: chef.gd + chef.tscn (protected, every Build keeps them; build new things around the player).',
      'Kits used: pet, shop',
      'Files (4): chef.gd, chef.tscn, hud.gd, project.godot',
      'Scripts:',
      '- hud.gd (extends CanvasLayer; class PlayerHud; funcs _ready, add_coin; signals coin_added)',
      'Recent Builds:',
      '- "a kitchen" -> Made it.',
      '- "the door"',
    ].join('\n'),
  );
});

test('of the scripts only those are told that the game does not have from us', () => {
  const recipe = defaultLibrary().find('godot', 'coin')!.code;
  const files = { 'project.godot': '', 'coin.gd': recipe, 'main.gd': HUD, 'player.gd': HUD };
  const scripts = (changed = {}) =>
    [...godotDigest({ files: { ...files, ...changed } }).matchAll(/^- (\w+\.gd)/gm)].map(
      ([, name]) => name,
    );
  expect(scripts({ 'project.godot': 'avatar_kit="3d"' })).toEqual(['main.gd']);
  // Games from Roblox and older flat ones have a player of their own.
  expect(scripts()).toEqual(['main.gd', 'player.gd']);
  expect(scripts({ 'coin.gd': recipe.replace('extends', '# Mine\nextends') })).toEqual([
    'coin.gd',
    'main.gd',
    'player.gd',
  ]);
});

test('a big game fits, a folder without a game is none', () => {
  const functions = Array.from({ length: 11 }, (_, i) => `func f${i}():`).join('\n');
  expect(scriptLine('a.gd', functions)).toBe('a.gd (funcs f0, f1, f2, f3, f4, f5, f6, f7, …)');
  expect(godotDigest({ files: { 'a.gd': functions } })).toBe('');

  const files: Record<string, string> = {
    'project.godot': '[brimvale]\navatar_kit="2d"',
    'README.md': `# Race\n${'Fast cars. '.repeat(40)}`,
  };
  for (let i = 10; i < 40; i++) files[`scripts/${'long_name_'.repeat(9)}${i}.gd`] = functions;
  const memory = record(blank(), { prompt: 'x'.repeat(200), reply: 'y'.repeat(200) });
  const text = godotDigest({ name: 'Race', files, memory: { ...memory, summary: '' } });
  expect(text).toContain('Player: the built-in 2D player + touch controls (protected).');
  expect(text).toContain('What it is: Fast cars.');
  expect(text).toHaveLength(2200);
  expect(text.endsWith('…')).toBe(true);
});

test.each([
  [{ 'project.godot': 'avatar_kit = "2d"', 'a.tscn': 'Node3D' }, false],
  [{ 'project.godot': 'avatar_kit="custom"', 'a.tscn': 'Sprite2D' }, false],
  [{ 'project.godot': '', 'a.gd': 'extends Node2D', 'b.tscn': 'Camera3D' }, true],
  [{ 'project.godot': '', 'a.gd': 'extends Node' }, true],
])('%j is 3D: %s', (files, answer) => {
  expect(is3D(files)).toBe(answer);
});

test('of a Roblox place the memory is all there is', () => {
  expect(robloxDigest({ memory: blank() })).toBe('');
  expect(robloxDigest({ name: 'Obby' })).toBe(
    '[Open game: "Obby" (Roblox). The user is CONTINUING this game. Every idea and every "Build prompt:" must be a change to THIS game, never a new game.]',
  );
  const memory = record(blank('k', 'Race'), {
    prompt: 'a race',
    reply: 'Made it.',
    facts: { scripts: ['Main (Script in ServerScriptService)'] },
  });
  expect(robloxDigest({ memory }).split('\n').slice(1)).toEqual([
    'What it is: A game started from: a race',
    'Scripts: Main (Script in ServerScriptService)',
    'Recent Builds:',
    '- "a race"',
  ]);
});

test('what the small builder made tells its settings whole, however much else there is', () => {
  const told =
    'Settings: {"KIND":"jump","HERO":{"name":"fox"},"SKY":"ff8800","LEARN":{"about":""}}';
  const settings = `const KIND := "jump"
const HERO := {"name":"fox"}
const SKY := Color("ff8800")
const LEARN := {"about":"","tasks":[["2 + 2","4"]],"pictures":{}}`;
  const scripts = Object.fromEntries([...Array(40).keys()].map((i) => [`${i}`.repeat(60), '']));
  const files = { ...scripts, 'project.godot': '', 'settings.gd': settings };
  expect(godotDigest({ files }).split('\n')).toContain(told);
  expect(robloxDigest({ name: 'Obby', settings: told.slice(10) }).split('\n')[1]).toBe(told);
});

test('settings that a stranger filled with empty lines are read at once', () => {
  const settings = `const A := [1,${'\n '.repeat(100_000)}x`;
  const worked = measureWork();
  godotDigest({ files: { 'project.godot': '', 'settings.gd': settings } });
  expect(worked()).toBeLessThan(5000);
});
