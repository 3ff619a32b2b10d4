import { existsSync, mkdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test } from 'vitest';
import { newFolder } from '../../../../test/helpers/folder';
import { FileSandbox, resultText, type ToolConnection } from '../../engines';
import type { ProjectFiles } from '../project-files';
import { seedProject } from '../starters/seed';
import { getStarter } from '../starters/starters';
import { ensureKit, lockCustom } from './ensure-kit';
import { ensureKitOnDisk, readKitFiles } from './folder';
import { guardConn, lockedWrite } from './guard';
import { kitProblems, playerMove } from './kit-problems';
import { KITS, type KitKind } from './kits';
import { kindFor, wantsRemake3D } from './requests';

const game3D = ensureKit(getStarter('godot-baseplate')!, '3d').files;
const game2D = ensureKit(getStarter('godot-empty')!, '2d').files;
const ownPlayer = lockCustom(getStarter('godot-platformer')!, ['player.gd'], 'move_right');

describe('inserting and restoring the player', () => {
  test.each([
    ['3d', 'godot-baseplate', ['project.godot']],
    [
      '2d',
      'godot-empty',
      ['player_2d.gd', 'touch_controls_2d.gd', 'player_2d.tscn', 'project.godot', 'main.tscn'],
    ],
  ] as [KitKind, string, string[]][])('%s into %s', (kind, starter, changed) => {
    const first = ensureKit(getStarter(starter)!, kind);
    expect(first).toMatchObject({ kind, changed });
    expect(kitProblems(first.files)).toEqual([]);
    expect(ensureKit(first.files)).toEqual({ files: first.files, kind, changed: [] });
  });

  test('a game without the mark, or without a project, is left alone', () => {
    const unmarked = getStarter('godot-platformer')!;
    expect(ensureKit(unmarked)).toEqual({ files: unmarked, kind: null, changed: [] });
    expect(ensureKit({ 'a.gd': '' }, '3d').changed).toEqual([]);
  });

  test("keeps the game's own keys, and a Player scene that is dressed but whole", () => {
    const dressed = `${game3D['player.tscn']}\n[node name="Hat" type="Node3D" parent="Model"]\n`;
    const project = game3D['project.godot']!.replace(
      /^interact=\{[^}]*\}/m,
      'interact={ "events": [] }',
    );
    const mine = { ...game3D, 'player.tscn': dressed, 'project.godot': project, 'player.gd': '' };
    const { files, changed } = ensureKit(mine);
    expect(changed).toEqual(['player.gd']);
    expect(files['player.gd']).toBe(KITS['3d'].files['player.gd']);
  });

  test.each([
    ['Hero', 'Player'],
    ['Player', 'BuiltInPlayer'],
  ])("beside the game's own %s it is called %s", (own, name) => {
    const scene = `[gd_scene format=3]\n\n[node name="Main" type="Node3D"]\n\n[node name="${own}" type="CharacterBody3D" parent="."]\n`;
    const { files } = ensureKit({ ...game3D, 'main.tscn': scene });
    expect(files['main.tscn']).toContain(
      `\n[node name="${name}" parent="." instance=ExtResource("bvl_player")]\n`,
    );
  });

  test("a hand-made player comes back from the game's own copy", () => {
    const broken = { ...ownPlayer, 'player.gd': 'extends Node' };
    expect(kitProblems(broken)).toEqual([expect.stringContaining('player.gd: the player file')]);
    expect(ensureKit(broken)).toEqual({
      files: ownPlayer,
      kind: 'custom',
      changed: ['player.gd'],
    });
  });
});

test('the project check names what is wrong with the player', () => {
  const broken = {
    ...game3D,
    'touch_controls.gd': 'extends Control',
    'player.tscn': game3D['player.tscn']!.replaceAll('name="SpringArm"', 'name="Arm"'),
    'main.tscn': '[gd_scene format=3]\n\n[node name="Main" type="Node2D"]\n',
  };
  expect(kitProblems(broken)).toEqual([
    'touch_controls.gd: the player file was changed or removed (it is locked; Vellumo restores it after this Build).',
    'player.tscn: the built-in Player scene is broken (missing name="SpringArm"). Keep its nodes and scripts; add your own things as extra children.',
    'main.tscn: the built-in Player (res://player.tscn) is not in the main scene. Keep the Player node in main.tscn: it is the player’s character.',
    'main.tscn: this is a 3D game but the main scene root is Node2D. Keep a Node3D main scene.',
  ]);
});

const LOCKED = /LOCKED/;
const SCENE = /Player scene/;
const COPIES = /safe copies/;
test.each<[string, string, ProjectFiles, RegExp | null]>([
  ['write_file', 'player.gd', game3D, /speed_multiplier/],
  ['write_file', 'res://player.gd', game3D, LOCKED],
  ['write_file', 'PLAYER.GD', game3D, LOCKED],
  ['write_file', '.\\player.gd', game3D, LOCKED],
  ['write_file', ' player.gd', game3D, LOCKED],
  ['write_file', './/player.gd', game3D, LOCKED],
  ['write_file', '/player.gd', game3D, LOCKED],
  ['edit_file', './touch_controls_2d.gd', game2D, /side_view/],
  ['delete_file', 'player.gd', game3D, LOCKED],
  ['delete_file', 'player.tscn', game3D, SCENE],
  ['write_file', 'player.tscn', game3D, null],
  ['read_file', 'player.gd', game3D, null],
  ['write_file', 'enemies/player.gd', game3D, null],
  ['write_file', 'player.gd', game2D, null],
  ['write_file', 'player.gd', getStarter('godot-platformer')!, null],
  ['write_file', 'player.gd', ownPlayer, /player controller/],
  ['write_file', 'BVL_locked\\player.gd.txt', ownPlayer, COPIES],
  ['edit_file', 'bvl_locked/x.txt', game3D, COPIES],
])('%s of "%s"', (tool, path, files, refusal) => {
  const answer = lockedWrite(files, tool, { path });
  if (refusal) expect(answer).toMatch(refusal);
  else expect(answer).toBeNull();
});

describe('in a folder', () => {
  let top: string;
  let sandbox: FileSandbox;
  const at = (path: string) => join(top, 'game', path);
  const write = (path: string, text: string) => writeFileSync(at(path), text);
  const read = (path: string) => readFileSync(at(path), 'utf8');
  beforeEach(() => {
    top = newFolder();
    mkdirSync(at('bvl_locked'), { recursive: true });
    sandbox = new FileSandbox(at(''));
  });

  test.each(['../outside.tscn', 'a/../../outside.tscn', 'linked/outside.tscn'])(
    'a main scene at "%s" is neither read nor changed',
    (path) => {
      symlinkSync(top, at('linked'), 'dir');
      writeFileSync(join(top, 'outside.tscn'), '[gd_scene format=3]\n');
      write('project.godot', `[application]\nrun/main_scene="res://${path}"\n`);
      expect(ensureKitOnDisk(sandbox, '3d').changed).not.toContain(path);
      expect(readFileSync(join(top, 'outside.tscn'), 'utf8')).toBe('[gd_scene format=3]\n');
    },
  );

  test('a hostile list of locked files writes nothing but the honest one', () => {
    const bad = ['../outside.gd', '/outside.gd', 'run.bat', '.godot/x.gd', 'linked/outside.gd'];
    symlinkSync(top, at('linked'), 'dir');
    mkdirSync(at('bvl_locked/.godot'));
    mkdirSync(at('bvl_locked/linked'));
    for (const path of ['outside.gd', 'run.bat', '.godot/x.gd', 'linked/outside.gd', 'hero.gd']) {
      write(`bvl_locked/${path}.txt`, 'copy');
    }
    write(
      'project.godot',
      `[brimvale]\n\navatar_kit="custom"\nlocked_files="${[...bad, 'hero.gd'].join(',')}"\n`,
    );
    const { changed } = ensureKitOnDisk(sandbox);
    expect(changed).toContain('hero.gd');
    expect(read('hero.gd')).toBe('copy');
    for (const path of [join(top, 'outside.gd'), at('run.bat'), at('.godot')]) {
      expect(existsSync(path)).toBe(false);
    }
  });

  test('Undo hears of every file that the kit changes', () => {
    seedProject(sandbox, 'godot-empty');
    const told: string[] = [];
    sandbox.beforeChange = (path) => told.push(sandbox.rel(path));
    expect(ensureKitOnDisk(sandbox, '2d').changed).toEqual(told);
  });

  test("the guard keeps the player and the game's own settings through a Build", async () => {
    seedProject(sandbox, 'godot-baseplate');
    ensureKitOnDisk(sandbox, '3d');
    const conn = guardConn<ToolConnection>(sandbox, () => readKitFiles(sandbox));
    expect(guardConn(conn, () => ({}))).toBe(conn);

    const refused = await conn.callTool('write_file', { path: 'player.gd', content: '' });
    expect(refused.isError).toBe(true);
    expect(read('player.gd')).toBe(KITS['3d'].files['player.gd']);

    const userFolder = /config\/custom_user_dir_name=.*/.exec(read('project.godot'))![0];
    const content = '[application]\n\nconfig/name="New"\n\n[brimvale]\n\nother=1\n';
    const answer = await conn.callTool('write_file', { path: 'project.godot', content });
    expect(resultText(answer)).toMatch(/^Updated project\.godot/);
    expect(read('project.godot')).toContain('config/name="New"');
    expect(read('project.godot')).toContain(userFolder);
    expect(read('project.godot').match(/\[brimvale\]\n\navatar_kit="3d"/g)).toHaveLength(1);
    expect(conn.kitKind?.()).toBe('3d');
  });
});

test.each([
  ['godot-baseplate', 'a chess game', '3d'],
  ['godot-empty', 'tic-tac-toe', null],
  ['godot-empty', 'a 2D platformer', '2d'],
])('%s for "%s" gets the player %s', (starter, prompt, kind) => {
  expect(kindFor(starter, prompt)).toBe(kind);
});

test.each([
  ['player=NONE player_moved=3.0', { none: true }],
  ['player=(0,0,0) player_moved=0.0', { moved: 0 }],
  ['nodes=4', null],
])('a report with "%s"', (report, move) => {
  expect(playerMove(report)).toEqual(move);
});

test.each([
  ['remake my game in 3D', game2D, true],
  ['remake my game in 3D', game3D, false],
  ['turn it into a three-d world', getStarter('godot-platformer')!, true],
  ['turn the car. Add 3D glasses', game2D, false],
])('"%s" asks for a new 3D game', (prompt, files, wanted) => {
  expect(wantsRemake3D(prompt, files)).toBe(wanted);
});
