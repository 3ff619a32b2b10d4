import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { type Display, openDisplay } from '../../../../test/helpers/display';
import { folderWith, newFolder, writeFiles } from '../../../../test/helpers/folder';
import { describeGodot, realGodot } from '../../../../test/helpers/godot';
import { makePng } from '../../../../test/helpers/png';
import { processesWith } from '../../../../test/helpers/processes';
import { IMPORTING } from '../../../common/build';
import { FileSandbox } from '../sandbox/file-sandbox';
import { resultText } from '../tool-connection';
import { GodotConn } from './godot-conn';
import { godotPlayHandlers } from './play-handlers';
import { STOPPED } from './reports';
import { GodotRunner } from './runner';

const PROJECT = `config_version=5

[application]
config/name="Test game"
run/main_scene="res://main.tscn"

[display]
window/size/viewport_width=800
window/size/viewport_height=600

[rendering]
renderer/rendering_method="gl_compatibility"

[input]
walk={"deadzone": 0.5, "events": []}
freeze={"deadzone": 0.5, "events": []}
`;
const SCENE = `[gd_scene load_steps=2 format=3]

[ext_resource type="Script" path="res://main.gd" id="1"]

[node name="Main" type="Node2D"]
script = ExtResource("1")

[node name="Sky" type="ColorRect" parent="."]
offset_right = 800.0
offset_bottom = 300.0
color = Color(1, 0, 0, 1)

[node name="Player" type="Node2D" parent="." groups=["player"]]
position = Vector2(100, 100)

[node name="Title" type="Label" parent="."]
visible = false
offset_right = 200.0
offset_bottom = 60.0
text = "Hello"

[node name="Sign" type="Label3D" parent="."]
text = "Shop"
`;
const SCRIPT = `extends Node2D

func _ready() -> void:
	print("in ", get_tree().current_scene.name)

func _unhandled_input(event: InputEvent) -> void:
	if event.is_action_pressed("walk"):
		print("heard walk")

func _process(_delta: float) -> void:
	if Input.is_action_pressed("walk"):
		$Player.position.x += 2
	while Input.is_action_pressed("freeze"):
		pass
`;

describeGodot('a game in the real Godot', () => {
  const game = newFolder();
  const shots = newFolder();
  const write = (file: string, text: string) => writeFileSync(join(game, file), text);
  const onGameAction = vi.fn();
  let display: Display;
  let runner: GodotRunner;

  beforeAll(async () => {
    display = await openDisplay();
    runner = new GodotRunner({ resolveExe: () => realGodot, env: display.env, onGameAction });
    write('project.godot', PROJECT);
    write('main.tscn', SCENE);
    write('main.gd', SCRIPT);
  });
  afterEach(() => {
    expect(existsSync(join(game, '.bvl'))).toBe(false);
  });
  afterAll(() => {
    runner.stopAll();
    display.close();
  });

  test('passes its check', async () => {
    expect(await runner.checkProject(game)).toEqual({
      ok: true,
      errors: 0,
      warnings: 0,
      text: 'check_project: OK, no errors.\nChecked 2 files, failed to load: 0.',
    });
  });

  test('runs with an action held, and tells what there is', async () => {
    const { text } = await runner.runGame(game, { seconds: 2, hold: ['walk', 'a b', 'fly'] });
    expect(text.split('\n')).toEqual([
      'run_game: ran 2 s of game time with no errors. (holding: walk, fly)',
      'Game printed:',
      '  in Main',
      '  heard walk',
      'Note: no input action named fly',
      'Info: viewport=(800,600) seconds=2.0 nodes=5 current_scene=Main player=(338,100) player_moved=220.0',
      'Scene tree after 2 s (name type details):',
      'Main Node2D script=main.gd pos=(0,0)',
      '  Sky ColorRect pos=(0,0) size=(800,300) color=ff0000',
      '  Player Node2D pos=(338,100)',
      '  Title Label pos=(0,0) size=(200,60) HIDDEN text="Hello"',
      '  Sign Label3D pos=(0.0,0.0,0.0) text="Shop"',
    ]);
  });

  test.each([
    ['a button', 'button.pressed.connect(begin)', /Note: pressed the button Go text="Play"/],
    ['a key', 'button.free()', /player_moved=[1-9]/],
    ['a button that something covers', 'button.pressed.connect(begin); cover()', /_moved=0\.0/],
  ])('begins by %s, where the player waits for it', async (_name, menu, expected) => {
    const root = newFolder();
    const put = (file: string, text: string) => writeFileSync(join(root, file), text);
    put('project.godot', PROJECT);
    put('main.tscn', SCENE);
    put(
      'main.gd',
      `extends Node2D

var begun := false
var layer := CanvasLayer.new()

func _ready() -> void:
	var button := Button.new()
	button.name = "Go"
	button.text = "Play"
	add_child(layer)
	layer.add_child(button)
	${menu}

func begin() -> void:
	begun = true

func cover() -> void:
	var all := ColorRect.new()
	all.size = Vector2(800, 600)
	layer.add_child(all)

func _unhandled_key_input(_event: InputEvent) -> void:
	begun = begun or layer.get_child_count() == 0

func _process(_delta: float) -> void:
	if begun and Input.is_action_pressed("walk"):
		$Player.position.x += 2
`,
    );
    const { text } = await runner.runGame(root, { seconds: 8, hold: ['walk'] });
    expect(text).toMatch(expected);
    expect(/player_moved=[1-9]/.test(text)).toBe(!menu.includes('cover'));
  });

  test('is tried without what the player has saved, and saves nothing there', async () => {
    const root = newFolder();
    const put = (file: string, text: string) => writeFileSync(join(root, file), text);
    put('project.godot', PROJECT);
    put('main.tscn', SCENE);
    put(
      'main.gd',
      `extends Node2D

func _ready() -> void:
	print("saved: ", FileAccess.file_exists("user://coins.txt"))
	FileAccess.open("user://coins.txt", FileAccess.WRITE).store_string("5")
`,
    );
    for (const _run of [1, 2]) {
      expect((await runner.runGame(root, { seconds: 1 })).text).toContain('saved: false');
    }
  });

  test('may change its scene at once, and load what is new', async () => {
    const root = newFolder();
    const put = (file: string, text: string | Buffer) => writeFileSync(join(root, file), text);
    put('project.godot', `${PROJECT}\n[autoload]\nBoot="*res://boot.gd"\n`);
    put('main.tscn', '[gd_scene format=3]\n\n[node name="Main" type="Node"]\n');
    put('menu.tscn', '[gd_scene format=3]\n\n[node name="Menu" type="Node"]\n');
    put('dot.png', makePng(1, 1, Buffer.alloc(3)));
    put(
      'boot.gd',
      `extends Node
const DOT := preload("res://dot.png")

func _ready() -> void:
	get_tree().change_scene_to_file.call_deferred("res://menu.tscn")
`,
    );
    expect((await runner.checkProject(root)).text).toMatch(/^check_project: OK, no errors\./);
    const { text } = await runner.runGame(root, { seconds: 1 });
    expect(text).toMatch(/^run_game: ran 1 s of game time with no errors\./);
    expect(text).toContain('nodes=2 current_scene=Menu');
  });

  test('is ended when it freezes, with nothing left running', async () => {
    const hasty = new GodotRunner({ resolveExe: () => realGodot, limits: { runMs: 3000 } });
    const { ok, text } = await hasty.runGame(game, { hold: 'freeze' });
    expect(ok).toBe(false);
    expect(text).toContain('The game froze or was too slow and was stopped after 3 s');
    expect(processesWith(game)).toEqual([]);
  });

  test('keeps its test helper while a newer run needs it', async () => {
    const replaced = runner.runGame(game, { hold: 'freeze' });
    await expect.poll(() => runner.procKind).toBe('test');
    const newer = runner.runGame(game);
    expect(await replaced).toMatchObject({ ok: false, text: expect.stringContaining(STOPPED) });
    expect((await newer).ok).toBe(true);
  });

  test('has its picture taken', async () => {
    const outFile = join(shots, 'new', 'shot.png');
    const shot = await runner.screenshot(game, { outFile });
    expect(shot.text).toMatch(
      /^screenshot: taken after 1 s\. size=960x540 brightness=0\.\d\d contrast=0\.\d\d colors=2 top=#\w{6}/,
    );
    expect(shot.file).toBe(outFile);
    const { file, text } = await runner.screenshot(game, { outFile: shots });
    expect(file).toBeUndefined();
    expect(text).toContain('could not take a picture. SHOT_FAIL the picture could not be saved');
  });

  test('plays with what changed since, and yields to a check', async () => {
    // Godot knows a new class by its name only after an import.
    write('coin.gd', 'class_name Coin\nconst SERVICE = "BVL_HANGOUT_ACTION:music"\n');
    // Where nothing else sets the pace, it must not take every core.
    const pace = process.platform === 'linux' && !existsSync('/dev/dri') ? 60 : 0;
    write(
      'main.gd',
      `extends Node2D\n\nfunc _ready() -> void:\n\tif Engine.max_fps == ${pace}:\n\t\tprint(Coin.SERVICE)\n`,
    );
    write('broken.gd', 'extends Node\nvar price = \n');
    const requests = godotPlayHandlers({
      engines: { engine: 'godot', sandbox: new FileSandbox(game) },
      runner,
      isBuilding: () => false,
      isImporting: () => false,
      restoreKit: () => {},
      missingMedia: () => ['fox.png', 'roar.ogg'],
    });
    const [first, second] = await Promise.all([requests['godot-play'](), requests['godot-play']()]);
    expect(first).toEqual({
      ok: true,
      text: expect.stringMatching(
        /^Starting your game in a Godot window… If none opens.* fox\.png\.$/,
      ),
    });
    expect(second).toBe(first);
    await expect.poll(() => onGameAction).toHaveBeenCalledWith('music');
    expect(runner.procKind).toBe('play');

    const conn = new GodotConn(new FileSandbox(game), {
      runner,
      shotDir: shots,
      kitProblems: () => ['player.gd was changed'],
    });
    expect(resultText(await conn.callTool('check_project')).split('\n')).toEqual([
      'check_project: problems found.',
      'ERROR: player.gd was changed',
      'Checked 4 files, failed to load: 1.',
      'Failed to load: broken.gd',
      'ERRORS (1):',
      expect.stringMatching(/^- broken\.gd:2 {2}Parse Error: Expected expression/),
      '(The game window was closed so the project could be checked.)',
    ]);
  });

  test('is not played while it is made ready, once another one is', async () => {
    const [first, second] = [newFolder(), newFolder()];
    for (const root of [first, second]) {
      writeFiles(root, { 'project.godot': PROJECT, 'main.tscn': SCENE, 'main.gd': SCRIPT });
    }
    // Only an import makes a picture known.
    writeFiles(first, { 'dot.png': makePng(1, 1, Buffer.alloc(3)) });
    const engines = { engine: 'godot' as const, sandbox: new FileSandbox(first) };
    const { 'godot-play': play } = godotPlayHandlers({
      engines,
      runner,
      isBuilding: () => false,
      isImporting: () => false,
      restoreKit: () => {},
      missingMedia: () => [],
    });
    const left = play();
    await expect.poll(() => runner.procKind).toBe('test');
    engines.sandbox = new FileSandbox(second);
    expect((await play()).text).toMatch(/^Starting your game/);
    expect(await left).toEqual({ ok: false, text: 'Stopped.' });
    expect(processesWith(first)).toEqual([]);
    expect(processesWith(second)).not.toEqual([]);
    runner.stop();
  });

  test('tells the mistake that keeps a hundred files from loading before them', async () => {
    const rooms = Array.from(
      { length: 100 },
      (_, at) => `the_rooms_of_the_castle/with_a_name_${at}`,
    );
    const root = folderWith({
      'project.godot': 'config_version=5\n',
      'the_walls.gd': 'extends Node\nvar price = \n',
      ...Object.fromEntries(rooms.map((room) => [`${room}.gd`, 'extends "res://the_walls.gd"\n'])),
    });
    const { text } = await new GodotRunner({ resolveExe: () => realGodot }).checkProject(root);
    expect(text.split('\n').slice(1, 5)).toEqual([
      'Checked 101 files, failed to load: 101.',
      expect.stringMatching(/^Failed to load: the_rooms.* and \d+ more files$/),
      'ERRORS (101):',
      expect.stringMatching(/^- the_walls\.gd:2 {2}Parse Error: Expected expression/),
    ]);
  });
});

test('▶ Play of an empty project tells a child what to do, not the AI', async () => {
  const { 'godot-play': play } = godotPlayHandlers({
    engines: { engine: 'godot', sandbox: new FileSandbox(newFolder()) },
    runner: new GodotRunner({ resolveExe: () => realGodot }),
    isBuilding: () => false,
    isImporting: () => false,
    restoreKit: () => {},
    missingMedia: () => [],
  });
  expect((await play()).text).toMatch(/^Nothing to play yet! Switch to Build/);
});

test.each(['godot-play', 'godot-editor'] as const)(
  '%s starts nothing that the import from Roblox still writes',
  async (request) => {
    const root = folderWith({ 'project.godot': 'config_version=5\n' });
    const requests = godotPlayHandlers({
      engines: { engine: 'godot', sandbox: new FileSandbox(root) },
      runner: {} as never,
      isBuilding: () => false,
      isImporting: () => true,
      restoreKit: () => {},
      missingMedia: () => [],
    });
    expect(await requests[request]()).toBe(IMPORTING);
  },
);

test('refuses dangerous code, in the editor only where that runs code by itself', async () => {
  const game = newFolder();
  const write = (file: string, text: string) => writeFileSync(join(game, file), text);
  write('project.godot', 'config_version=5');
  write('bad.gd', 'extends Node\nfunc _ready():\n\tOS.execute("ls", [])\n');
  const refusal = [
    'Not running this project, because some code is not allowed in Vellumo games:',
    '- bad.gd:3: runs other programs or changes the computer',
    'Remove that code (games must not run programs, use the network or touch files outside the game) and try again.',
  ].join('\n');
  const started: string[][] = [];
  const runner = new GodotRunner({
    resolveExe: () => realGodot,
    env: { DISPLAY: ':0' },
    start: ((_exe: string, args: string[]) => {
      started.push(args);
      throw new Error('not now');
    }) as never,
  });
  expect(await runner.play(game)).toEqual({ ok: false, text: refusal });
  await expect(runner.openEditor(game)).rejects.toThrow('not now');
  expect(started).toEqual([['--editor', '--path', game]]);
  write('tool.gd', '@tool\nextends Node\n');
  expect(await runner.openEditor(game)).toEqual({ ok: false, text: refusal });
});

test('Godot learns nothing of the settings that the application was started with', async () => {
  const start = vi.fn(() => {
    throw new Error('enough');
  });
  const env = { PATH: '/bin', BVL_AI_KEY: 'secret' };
  await new GodotRunner({ resolveExe: () => realGodot, start, env }).run([]);
  expect(start).toHaveBeenCalledWith(
    'godot',
    [],
    expect.objectContaining({ env: { PATH: '/bin' } }),
  );
});
